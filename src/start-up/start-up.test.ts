/*
 * Runs the start once and then checks how the app answers what reaches it from outside: links,
 * notifications, chat events and calls that fail. The listeners that `startUp` registers serve all
 * the tests, so the order is start first, events after. The fake chat client keeps its listeners
 * in `chat`, and `tell` raises their events. Timers are faked for each test, because links and
 * notifications wait before they open a page.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { ApiError } from '@/client/errors'
import { im, tim_sdk_ready, type ImClient, type ImEvent, type ImListener } from '@/platform/chat/im'
import { deliverPush } from '@/platform/push'
import { openFromOutside, pages, storage } from '@/shell'
import { notices } from '@/shell/notices'
import { useAppStore, useTimStore } from '@/store'
import { ums } from '@/ums'
import { inPage } from '../../tests/in-page'
import { member, useStudio } from '../../tests/studio'
import { startUp } from '.'

/** The chat service, which says here what a test wants it to. */
const chat = new Map<ImEvent, ImListener>()
const tell = (event: ImEvent) => chat.get(event)?.({ data: undefined })
const client: Partial<ImClient> = {
  // One listener is kept per event; a second one for the same event would replace the first.
  on: (event, fn) => void chat.set(event, fn as ImListener),
  login: async () => ({ code: 0, data: null }),
  logout: async () => ({ code: 0, data: null }),
}

/**
 * The open pages from bottom to top, each as its route followed by its query in JSON:
 * `pages/course/index{}` has no query.
 */
const open = () => pages().map(({ route, query }) => route + JSON.stringify(query))
const home = 'pages/index/index{}'

beforeAll(async () => {
  im.use({ create: () => client as ImClient })
  // Has to stand in the address before the start, which takes the partner from the launch query.
  // The first test finds `open` gone afterwards and `partner_id` still there.
  history.replaceState(null, '', '?partner_id=7&open=lumora://pages/none')
  await startUp()
})
beforeEach(async () => {
  vi.useFakeTimers()
  useStudio()
  await inPage(() => undefined)
  return () => vi.useRealTimers()
})

test('a start keeps what later logins take along, and a reload follows no link again', () => {
  expect(location.search).toBe('?partner_id=7')
  expect(storage.get('partner_member_id')).toBe('7')
  expect(storage.get('push_client_id')).toBeTruthy()
})

// Links go through `push` and notifications through `openAddress`, so the same tab is reached by a
// notification but not by a link. In the first link `%26` arrives decoded, as `&`.
test.each<[string, () => unknown, string]>([
  [
    'a link',
    () => openFromOutside('lumora://pages/course/detail/index?id=5&name=%26'),
    'pages/course/detail/index{"id":"5","name":"&"}',
  ],
  ['a link to a tab', () => openFromOutside('lumora://pages/mine/index'), home],
  ['a link to nowhere', () => openFromOutside('lumora://pages/none'), home],
  [
    'a notification',
    () => deliverPush({ type: 'click', payload: { page: '/pages/course/index' } }),
    'pages/course/index{}',
  ],
  [
    'a notification for a tab',
    () => deliverPush({ type: 'click', payload: { page: '/pages/mine/index' } }),
    'pages/mine/index{}',
  ],
  [
    'a message that only arrives',
    () => deliverPush({ type: 'receive', payload: { page: '/pages/course/index' } }),
    home,
  ],
])('%s opens its page', async (_, arrive, page) => {
  void arrive()
  // Covers both waits: 200 ms before a link is followed and 1000 ms before a tapped notification
  // opens its page.
  await vi.advanceTimersByTimeAsync(1500)
  expect(open().at(-1)).toBe(page)
})

test('a link opens once, not with each return to the app', async () => {
  void openFromOutside('lumora://pages/course/index')
  await vi.advanceTimersByTimeAsync(500)
  // A return without a link. `openLink` empties `launch.arguments` as it reads them and stops when
  // no page is left, so the course page isn't pushed twice.
  void openFromOutside('')
  await vi.advanceTimersByTimeAsync(500)
  expect(open()).toEqual([home, 'pages/course/index{}'])
})

test('a link to a class asks before it puts the member there', async () => {
  // Refusing comes first because it leaves home as the only page, from which the second round can
  // start again.
  for (const agrees of [false, true]) {
    void openFromOutside('lumora://pages/room/user?room_id=5')
    await vi.advanceTimersByTimeAsync(500)
    expect(open()).toEqual([home])
    notices.dialogs[0]!.answer(agrees)
    await vi.advanceTimersByTimeAsync(0)
  }
  expect(open()).toEqual([home, 'pages/room/user{"room_id":"5"}'])
})

test('a login on another phone ends the session, says so, and leads to the login page', async () => {
  await ums.authService.login(member(1))
  tell('SDK_READY')
  expect([useAppStore().isLogin, tim_sdk_ready.value]).toEqual([true, true])

  tell('KICKED_OUT')
  // No time passes, but the awaited logout gets its turn; the dialog opens only after it.
  await vi.advanceTimersByTimeAsync(0)
  expect([useAppStore().isLogin, tim_sdk_ready.value, useTimStore().isLogin]).toEqual([false, false, false])
  expect(ums.tokenService.exists()).toBe(false)
  expect(notices.dialogs[0]).toMatchObject({ content: '在其他地方登录，请重新登录', cancel: false })
  // `onKickedOut` waits for this answer before it relaunches at the login page.
  notices.dialogs[0]!.answer(true)
  await vi.advanceTimersByTimeAsync(0)
  expect(open()).toEqual(['pages/users/login/index{}'])
})

// A 500 brings no toast, yet its event is prevented as well: `tellUncaught` does that for every
// `ApiError` before it passes the error on.
test.each([
  [422, '名额已满'],
  [403, '名额已满'],
  [500, undefined],
])('people learn why a call was refused that no page has caught: %i', (status, told) => {
  const reason = new ApiError(status, { message: '名额已满' })
  // Without `cancelable`, `preventDefault` would have no effect and `defaultPrevented` would stay
  // false.
  const event = Object.assign(new Event('unhandledrejection', { cancelable: true }), { reason })
  dispatchEvent(event)
  expect([event.defaultPrevented, notices.toast?.text]).toEqual([true, told])
})

// With `isLogin` false, `onKickedOut` only resets the chat flags and returns before the logout,
// the dialog and the relaunch.
test('whoever is logged out already is told nothing', async () => {
  tell('KICKED_OUT')
  await vi.advanceTimersByTimeAsync(100)
  expect([notices.dialogs.length, ...open()]).toEqual([0, home])
})
