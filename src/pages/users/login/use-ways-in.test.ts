/*
 * Tests the ways in from the tap to the page where the member ends up, with a faked line to the
 * server and a faked authorization for Apple and WeChat. They check that consent comes first, what
 * the token request carries, that loading blocks taps and ends again, and that nobody is moved
 * away from a page they opened while the login was under way.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { login } from '@/platform/login'
import { handOver, pages, phone, push, relaunch, storage } from '@/shell'
import { followForeground } from '@/shell/life'
import { notices } from '@/shell/notices'
import { useAppStore } from '@/store'
import { ums } from '@/ums'
import { inPage } from '../../../../tests/in-page'
import { useLine } from '../../../../tests/line'
import { useWaysIn } from './use-ways-in'

/**
 * The one request that decides a login; tests look for it or hold it back.
 */
const asksToken = ({ path }: { path: string }) => path === 'ums/member/token'
const standsAt = () => pages().map(({ route }) => route)
const home = 'pages/index/index'

let line: ReturnType<typeof useLine>

beforeEach(() => {
  line = useLine()
  phone.os = 'ios'
  // Each provider gives its own code, so a test can tell from the request which one was asked.
  login.use({
    authorize: async (provider) => ({ code: provider === 'apple' ? 'apple-new' : 'wechat-plain' }),
  })
  // Vitest runs a function returned from beforeEach as its cleanup, which puts the phone's system
  // back for the next test.
  return () => (phone.os = 'android')
})

/** The login page above home, with consent given. */
async function openLogin() {
  const ways = await inPage(useWaysIn, 'pages/users/login/index')
  ways.consent.given = true
  return ways
}

test('asks for consent first, and goes on with what was tapped', async () => {
  const ways = await inPage(useWaysIn, 'pages/users/login/index')
  // Not awaited yet, because the tap waits for the reply to the consent question on the next line.
  const refused = ways.asVisitor()
  ways.consent.reply(false)
  await refused
  // A refusal must leave no trace at the server.
  expect(line.calls).toEqual([])
  const accepted = ways.byWechat()
  ways.consent.reply(true)
  await accepted
  expect(line.calls.find(asksToken)?.body).toMatchObject({ provider: 'wechat', code: 'wechat-plain' })
  expect(standsAt()).toEqual([home])
})

test('names the partner who sent the member', async () => {
  storage.set('partner_member_id', '7')
  const ways = await openLogin()
  await ways.byApple()
  expect(line.calls.find(asksToken)?.body).toMatchObject({
    grant_type: 'social',
    provider: 'apple',
    source: 'ios',
    biz_params: { partner_id: '7', city_id: expect.any(String) },
  })
})

test('nothing can be tapped while Apple’s login waits for the server', async () => {
  // Keeps the token's answer back until letGo is called, so the state in between can be looked at.
  const letGo = line.holdBack(asksToken)
  const login = (await openLogin()).byApple()
  await vi.waitFor(() => expect(notices.loading).toEqual({ text: '登录中', mask: true }))
  letGo()
  await login
  expect(notices.loading).toBeNull()
})

test('who comes back from a WeChat that never answers can tap again', async () => {
  const ways = await openLogin()
  // Faked only after the page has opened, so that opening it still runs on real time.
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  // A hand-over to the other app whose promise never settles, as when WeChat gives no answer.
  vi.spyOn(login, 'authorize').mockImplementation(() => handOver(() => new Promise(() => {})))
  const waiting = ways.byWechat()
  await vi.advanceTimersByTimeAsync(500)
  // Plays the return to this app. The wait that follows is long enough for the login to be given
  // up, with a message and without a loading mask left behind.
  followForeground(true)
  await vi.advanceTimersByTimeAsync(3500)
  await waiting
  expect([notices.toast?.text, notices.loading]).toEqual(['登录授权失败-1', null])
})

test('a visitor gets the same account again after a logout', async () => {
  await (await openLogin()).asVisitor()
  // Kept before the logout, to be compared with the account of the second visit.
  const { uid } = useAppStore().userInfo
  await ums.authService.logout()
  await (await openLogin()).asVisitor()
  expect(uid).toBeTruthy()
  expect(useAppStore().userInfo.uid).toBe(uid)
})

test('moves nobody who has left before the answer came', async () => {
  const letGo = line.holdBack(asksToken)
  const login = (await openLogin()).byWechat()
  // Relaunching drops the login page, so there is nothing left that the late answer could close.
  await relaunch(home)
  await push('/pages/course/index')
  letGo()
  await login
  // The login itself still counts; only the move is left out.
  expect(useAppStore().isLogin).toBe(true)
  expect(standsAt()).toEqual([home, 'pages/course/index'])
})

test('leaves a page alone that was opened during the login', async () => {
  const agreement = 'pages/users/user_privacy/index'
  const letGo = line.holdBack(asksToken)
  const login = (await openLogin()).byWechat()
  // Unlike a relaunch, a push keeps the login page in the stack below. The late answer must then
  // leave both pages where they are.
  await push(agreement)
  letGo()
  await login
  expect(standsAt()).toEqual(['pages/users/login/index', agreement])
})
