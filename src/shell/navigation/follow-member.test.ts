import { beforeEach, expect, test, vi } from 'vitest'
import { inPage } from '../../../tests/in-page'
import { onShow } from '../page/page'
import { followMember } from './follow-member'
import { back, push, relaunch } from './navigation'
import { pages } from './stack'

beforeEach(() => followMember())

const keys = () => pages().map(({ key }) => key)

test('what a member has had open is made anew for another, and for nobody else', async () => {
  await inPage(() => {})
  await followMember(1)
  await push('pages/order/list/index')
  await followMember()
  await push('pages/users/login/index')
  const [home, bookings, login] = keys()

  await followMember(1)
  expect(keys()).toEqual([home, bookings, login])
  await back()
  await followMember()
  await push('pages/course/index')
  await push('pages/users/login/index')
  const open = keys()
  await followMember(2)
  // What they opened as a visitor is theirs, and their login goes on.
  expect(keys().map((key) => open.includes(key))).toEqual([false, false, true, true])

  // Over a session that still stands: it ends only when the login succeeds.
  const held = keys()
  await followMember()
  await followMember(1)
  expect(keys().map((key) => held.includes(key))).toEqual([false, false, false, true])
})

test('pages whose addresses name the former member are closed, down to home', async () => {
  const workbench = 'pages/coachmanage/index/index'
  const routes = () => pages().map(({ route }) => route)
  await inPage(() => {}, `${workbench}?org_id=1`)
  await followMember(4)
  await push('pages/course/index')
  await push('pages/coachmanage/order/list/index', { coach_id: 1 })
  await push('pages/activity/segment/index', { activity_id: 5, user_id: 1 })
  // This one names who invites them.
  await push('pages/partner/advisory/apply', { partner_id: 2 })
  await followMember()
  await push('pages/users/login/index')
  await followMember(5)
  expect(routes()).toEqual(['pages/course/index', 'pages/partner/advisory/apply', 'pages/users/login/index'])

  await relaunch(workbench, { org_id: 1 })
  await followMember()
  await followMember(4)
  expect(routes()).toEqual(['pages/index/index'])
})

test('a login that is answered when its page has gone tells the page in view', async () => {
  const shown = vi.fn()
  await inPage(() => onShow(shown))
  await followMember(3)
  expect(shown.mock.calls).toEqual([[{ first: true }], [{ first: false }]])
})
