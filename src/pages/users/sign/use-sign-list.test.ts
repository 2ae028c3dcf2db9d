/*
 * Runs the sign-in page's logic against the test line, from reading the code out of the address to
 * the result page. A fresh line for each test records its calls, and the tests compare those
 * calls, the dialogs and the page on top of the stack. The last test loses an answer on purpose,
 * to see what the next try makes of it.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { formatAddress, pages, usePage } from '@/shell'
import { notices } from '@/shell/notices'
import { enterAs } from '@/ums/demo'
import { inPage } from '../../../../tests/in-page'
import { useLine } from '../../../../tests/line'
import { useSignList } from './use-sign-list'

let line: ReturnType<typeof useLine>
beforeEach(() => {
  line = useLine()
})

/**
 * The query goes through a real page address, so usePage reads it back as it would on the phone.
 * slice(1) drops the leading character, as inPage is given addresses without a slash.
 */
const openSign = (query: Record<string, string>) =>
  inPage(
    () => useSignList(usePage().query),
    formatAddress({ route: 'pages/users/sign/index', query }).slice(1),
  )
/**
 * Keeps the list requests only, so that calls made by the login don't disturb the comparison.
 */
const asked = () => line.calls.filter(({ path }) => path.endsWith('to-sign-list')).map(({ query }) => query)

const link = 'https://lumora.example/sign?id=1001'
test.each([
  ['an id', { id: '1001' }],
  ['a link', { q: link }],
  ['a link that is encoded once more', { q: encodeURIComponent(link) }],
  ['a link beside an id that is none', { id: 'undefined', q: `${link}&from=wall` }],
])('%s names the code', async (_, query) => {
  await enterAs('plain')
  const signs = await openSign(query)
  await vi.waitUntil(() => signs.found.value)
  expect(asked()).toEqual(['qrcode_id=1001'])
  expect(signs.found.value?.hall.name).toBe('静安店')
})

test('without a code the member is told what was read', async () => {
  await enterAs('plain')
  await openSign({ id: 'undefined' })
  expect(notices.dialogs).toMatchObject([
    { title: '二维码错误', content: '{"id":"undefined"}', cancel: false },
  ])
  // An id of 'undefined' is no known id, so load stops at the dialog and asks for nothing.
  expect(asked()).toEqual([])
})

test('the code outlives a login on the way', async () => {
  // Nobody is logged in yet: the page opens the login and its watcher waits for isLogin before it
  // loads.
  await openSign({ id: '1001' })
  await vi.waitUntil(() => pages().at(-1)?.route === 'pages/users/login/index')
  await enterAs('plain')
  await vi.waitUntil(() => asked().length)
  expect(asked()).toEqual(['qrcode_id=1001'])
})

test('a class signs in once it is confirmed, in the name of its studio and company', async () => {
  await enterAs('plain')
  const signs = await openSign({ id: '1001' })
  const entry = await vi.waitUntil(() => signs.found.value?.list?.[0])
  const signing = signs.signIn(entry)
  expect(notices.dialogs[0]?.title).toBe('确认签到？')
  notices.dialogs[0]!.answer(true)
  await signing
  // hall_id and org_id come from the entry's course_detail, not from the scanned code.
  expect(line.calls.at(-1)).toMatchObject({ query: 'hall_id=1&org_id=1', body: { id: entry.id } })
  expect(pages().at(-1)?.route).toBe('pages/users/sign_result/index')
})

test.each([
  ['has left the list is signed in', [], 'pages/users/sign_result/index'],
  ['can no longer be signed in is not', [{ id: 1, can_sign: false }], 'pages/users/sign/index'],
])('after a lost answer a class that %s', async (_, list, route) => {
  await enterAs('plain')
  const signs = await openSign({ id: '1001' })
  // The id is fixed at 1 so that the second row's { id: 1 } is found as the same class.
  const entry = { ...(await vi.waitUntil(() => signs.found.value?.list?.[0])), id: 1 }
  // From here the list is answered as the row says, and the sign-in itself fails as a lost
  // connection.
  line.trouble = ({ path }) =>
    path.endsWith('to-sign-list') ? Response.json({ data: { list } }) : new TypeError('Failed to fetch')
  const signing = signs.signIn(entry)
  notices.dialogs[0]!.answer(true)
  await expect(signing).rejects.toThrow()
  // After the lost answer isStillDue decides first. An empty list means the class is gone, so the
  // result page opens; can_sign: false ends the try where it is.
  await signs.signIn(entry)
  expect(pages().at(-1)?.route).toBe(route)
})
