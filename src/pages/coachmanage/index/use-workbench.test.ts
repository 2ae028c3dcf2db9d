/*
 * Checks the menu's "待完善" mark by itself, then drives the whole home: choosing an organisation,
 * logging in again, switching organisation and scanning a code. The page's setup fills the shared
 * variable `home`, and the page stack shows where the coach ended up.
 */
import { expect, test, vi } from 'vitest'
import type { ClassModeSetting } from '@/api/records/coaching'
import { scanner } from '@/platform/codes/scanner'
import { back, pages, storage } from '@/shell'
import { ums } from '@/ums'
import { enterAs } from '@/ums/demo'
import { inPage } from '../../../../tests/in-page'
import { atWork } from '../../../../tests/workbench'
import { chooseOrg } from '../current-org'
import { menuOf } from './menu'
import { openPicker, useWorkbench } from './use-workbench'

/** What the page shows now, since it is made anew on the way. */
let home: ReturnType<typeof useWorkbench>
const openHome = () => inPage(() => (home = useWorkbench()), 'pages/coachmanage/index/index')
const topRoute = () => pages().at(-1)?.route

test.each<[ClassModeSetting | null, boolean]>([
  [{ class_mode: [2] }, true],
  [{ class_mode: [3], coach_address: {} }, true],
  [{ class_mode: [3], coach_address: {}, store_address: [] }, false],
  [{ class_mode: [1] }, false],
  [null, false],
])('the setting %j is marked as incomplete: %s', (setting, isMarked) => {
  // The upper-case key still counts, as `menuOf` lowercases it; without a match there would be no
  // row "授课设置" and `find` would return undefined.
  const menu = menuOf({ org: { id: 1, name: '', key: 'SH-LUMORA' }, setting, pendingCount: 0 })
  expect(menu.find(({ title }) => title === '授课设置')!.tip).toBe(isMarked ? '待完善' : undefined)
})

test('without a stored organisation the home takes the first; without any it opens the picker', async () => {
  await atWork()
  storage.remove('coach_org_id')
  await openHome()
  // Row 1 holds the orders. Its coach id and badge appear only after the profile and the waiting
  // orders have been answered, hence the wait.
  await vi.waitFor(() => expect(home.menu[1]).toMatchObject({ badge: 2, query: { coach_id: 1 } }))
  expect([storage.get('coach_org_id'), home.org?.name, home.menu.length]).toEqual([1, 'Lumora 上海', 6])

  await enterAs('plain')
  await openHome()
  await vi.waitFor(() => expect(topRoute()).toBe('pages/coachmanage/login/index'))
})

test('a coach whose session has ended logs in first, and then finds her workbench', async () => {
  await atWork()
  ums.authService.expire()
  await openHome()
  await vi.waitFor(() => expect(topRoute()).toBe('pages/users/login/index'))
  await enterAs('coach')
  await back()
  await vi.waitFor(() => expect(home.coach?.id).toBe(1))
})

test('shown again under another organisation, the home keeps nothing of the one before', async () => {
  const line = await atWork()
  await openHome()
  await vi.waitUntil(() => home.statistics && home.org)
  await openPicker()
  chooseOrg(2)
  // While the answers are held back, the reopened home can be seen empty. Emptying the record of
  // calls leaves only those made after the switch for the last check.
  const letGo = line.holdBack(() => true)
  line.calls.length = 0
  await back()
  await vi.waitUntil(() => line.calls.length)
  // Three rows, because the private ones are missing until `org` is loaded.
  expect([home.coach, home.statistics, home.menu.length]).toEqual([undefined, undefined, 3])

  letGo()
  await vi.waitUntil(() => home.statistics && home.org)
  expect(home.org?.name).toBe('Lumora 杭州')
  expect(line.calls.filter(({ query }) => query.includes('org_id=1'))).toEqual([])
})

// In the second row `#` and `?` belong to the id and must survive the trip through the route's
// query. Text without a code leaves the coach on the home.
test.each([
  ['a=55=other', 'pages/coachmanage/user/sign-in/index', { id: '55' }],
  ['a=55#?x', 'pages/coachmanage/user/sign-in/index', { id: '55#?x' }],
  ['no code', 'pages/coachmanage/index/index', {}],
])('scanning %j leads to %s', async (text, route, query) => {
  await atWork()
  vi.spyOn(scanner, 'scan').mockResolvedValueOnce(text)
  await openHome()
  await home.scan()
  expect([topRoute(), pages().at(-1)?.query]).toEqual([route, query])
})
