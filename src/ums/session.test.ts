/*
 * Follows a member's session through login, renewal of the token, restart, expiry and logout, with
 * a server that refuses, stalls or cannot be reached. Tests steer it by `line.trouble`, which
 * gives an answer in place of the server's or undefined to let the call through, and by
 * `line.holdBack`, which keeps an answer until the function it returns is called. They then count
 * `line.calls` and look at the session, storage, store and dialogs. All tests share the one `ums`,
 * and time is faked.
 */
import { beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest'
import { mayPass } from '@/client/errors'
import { storage } from '@/shell'
import { notices } from '@/shell/notices'
import { useAppStore } from '@/store'
import { LogLevel, setLogLevel } from '@/utils/log'
import { wait } from '@/utils/wait'
import { demoPassword } from '../../server/account/data/members'
import { isRefresh, refusal, useLine, type Call } from '../../tests/line'
import { member } from '../../tests/studio'
import { memberRequest, ums } from '.'

const session = ums.authService

const asksToken = ({ path }: Call) => path === 'ums/member/token'
const asksUser = ({ path }: Call) => path === 'ums/user/detail'
const askPlatform = () => memberRequest.get<{ id: number }>('platform/member/member/detail')
const webPage = () => new Response('<html></html>', { headers: { 'Content-Type': 'text/html' } })
const twenty = <T>(ask: () => Promise<T>) => Array.from({ length: 20 }, ask)

let line: ReturnType<typeof useLine>

beforeEach(() => {
  vi.useFakeTimers()
  // Two seconds is below the 300 of `refreshBeforeExpiry`, so a token is due for renewal as soon
  // as it is issued.
  line = useLine({ tokenLifetime: 2 })
  setLogLevel(LogLevel.NONE)
  return () => notices.dialogs.forEach(({ answer }) => answer(false))
})

async function logIn(id = 1) {
  expect(await session.login(member(id))).toBe(true)
  // Such a short-lived token is renewed at once, behind the first calls.
  await vi.advanceTimersByTimeAsync(200)
  line.calls = []
}

describe('a token that has run out', () => {
  beforeEach(async () => {
    await logIn()
    await vi.advanceTimersByTimeAsync(2000)
  })

  test('is renewed once for twenty calls, and all get their answer', async () => {
    const answers = await Promise.all(twenty(askPlatform))
    expect(answers.map(({ id }) => id)).toEqual(Array(20).fill(1))
    expect(line.calls.filter(isRefresh)).toHaveLength(1)
  })

  test('is renewed at the fourth try of a server in trouble', async () => {
    // The platform call waits for the token, so only renewals are counted here: tries 1 to 3 are
    // refused and the fourth goes through.
    line.trouble = (call) => (isRefresh(call) && line.calls.length < 4 ? refusal(503) : undefined)
    const answer = askPlatform()
    await vi.advanceTimersByTimeAsync(1000 + 3000 + 5000)
    expect(await answer).toMatchObject({ id: 1 })
  })

  test('fails its call without a dialog when that server never recovers, and keeps the session', async () => {
    line.trouble = (call) => (isRefresh(call) ? refusal(503) : undefined)
    const before = session.getRefreshMetrics()
    // Caught at once, since it rejects while the clock is being moved and would otherwise count as
    // unhandled.
    const failure = askPlatform().catch((error) => error)
    await vi.advanceTimersByTimeAsync(10_000)
    expect(await failure).toMatchObject({
      message: '此功能暂时不可用，请稍后再试',
      shouldTriggerLogout: false,
    })
    expect(mayPass(await failure)).toBe(true)
    expect(notices.dialogs).toEqual([])
    expect(session.getRefreshMetrics()).toMatchObject({ attempts: before.attempts + 4, failures: 1 })
    expect(ums.tokenService.exists()).toBe(true)
  })

  test('ends the session once when the server refuses to renew it', async () => {
    storage.set('remark', 'kept for the next login')
    const users: unknown[] = []
    onTestFinished(session.onUserChange((user) => users.push(user?.uid)))
    line.trouble = (call) => (isRefresh(call) ? refusal(401) : undefined)
    const outcomes = await Promise.allSettled(twenty(askPlatform))
    expect(outcomes.map(({ status }) => status)).toEqual(Array(20).fill('rejected'))
    // A listener first hears of the current user, then of the end, and that only once for all
    // twenty calls.
    expect(users).toEqual([1, undefined])
    // Token and user are gone; the member's other things stay, with the mark of whose they are.
    expect(storage.keys().sort()).toEqual(['remark', 'stored_by'])
    expect(notices.dialogs).toEqual([])
  })

  test('takes no public page along when the session ends with it', async () => {
    line.trouble = (call) => (isRefresh(call) ? refusal(401) : undefined)
    const studio = memberRequest.get('hall/index/get-hall-info', { params: { type: 'online' } })
    // The studio's page needs no member, so its call is answered although the renewal was refused.
    expect(await studio).toMatchObject({ id: expect.anything() })
    expect(ums.tokenService.exists()).toBe(false)
  })

  test('keeps the session, and raises no dialog, when a bad connection keeps it from being renewed', async () => {
    line.trouble = () => new TypeError('Failed to fetch')
    const outcomes = Promise.allSettled(twenty(askPlatform))
    await vi.advanceTimersByTimeAsync(1000 + 3000 + 5000)
    expect((await outcomes)[0]).toMatchObject({ reason: { code: 'TOKEN_REFRESH_FAILED' } })
    expect(notices.dialogs).toEqual([])
    expect(ums.tokenService.exists()).toBe(true)
  })

  test('stays gone when its successor comes after a logout', async () => {
    // The renewal is under way when the logout begins, and its token arrives after storage has
    // been emptied. Saving it would bring the session back.
    const letGo = line.holdBack(isRefresh)
    const answer = askPlatform().catch((error) => error)
    const out = session.logout()
    await vi.advanceTimersByTimeAsync(5000)
    await out
    letGo()
    expect(await answer).toMatchObject({ code: 'SESSION_ENDED' })
    expect(storage.keys()).toEqual([])
    expect(useAppStore()).toMatchObject({ isLogin: false, userInfo: {} })
  })
})

test('renews a token once that the server takes no more, however late each call hears of it', async () => {
  // Long enough that no call renews the token beforehand; only the server's 401 can start a
  // renewal.
  line = useLine({ tokenLifetime: 7200 })
  await logIn()
  const old = ums.tokenService.getAuthorization()
  line.trouble = async ({ authorization }) => {
    if (authorization !== old) return
    // The refusals are spread over up to 20 × 50 ms, the late ones after the new token has
    // arrived. Such a call must be repeated with that token and not renew it again.
    await wait(line.calls.length * 50)
    return refusal(401)
  }
  const answers = Promise.all(twenty(askPlatform))
  await vi.advanceTimersByTimeAsync(20 * 50)
  expect((await answers).map(({ id }) => id)).toEqual(Array(20).fill(1))
  expect(line.calls.filter(isRefresh)).toHaveLength(1)
})

test('renews a token once that is refused in words', async () => {
  line = useLine({ tokenLifetime: 7200 })
  await logIn()
  line.trouble = (call) => (isRefresh(call) ? undefined : refusal(400, '', '该请求需要授权'))
  await expect(askPlatform()).rejects.toThrow('请求需要授权')
  // The call, the renewal, the repeat. Refused again, the call fails instead of starting another
  // renewal.
  expect(line.calls.map(isRefresh)).toEqual([false, true, false])
})

// `forgetFormerMember` compares the new login with `stored_by`: member 1 finds their own things,
// while for member 2 they are cleared, together with the store's coach mobile.
test.each([
  [1, 'theirs'],
  [2, undefined],
])('what member 1 left when the session ran out is, to member %i, %s', async (next, left) => {
  await logIn(1)
  storage.set('card_token', 'theirs')
  useAppStore().setCoachMobile('theirs')
  await vi.advanceTimersByTimeAsync(2000)
  line.trouble = (call) => (isRefresh(call) ? refusal(401) : undefined)
  await askPlatform().catch(() => {})
  line.trouble = () => undefined
  await logIn(next)
  expect([storage.get('card_token'), useAppStore().coachMobile || undefined]).toEqual([left, left])
  // The clearing at a login must spare the newcomer's own user and token, which are stored
  // already.
  expect(storage.get('ums:user')).toMatchObject({ uid: next })
  expect(ums.tokenService.isStored()).toBe(true)
})

describe('an answer that comes late', () => {
  test('never reaches the next session', async () => {
    await logIn(1)
    const letGo = line.holdBack(({ path }) => path.startsWith('platform'))
    const answer = askPlatform()
    session.endSession()
    session.setUser({ nickname: 'nobody' })
    expect(session.user).toBeNull()
    // Lifts the hold for new calls, since member 2 has to get in; the first answer still waits for
    // `letGo`.
    line.trouble = () => undefined
    await logIn(2)
    letGo()
    await expect(answer).rejects.toMatchObject({ code: 'SESSION_ENDED' })
    expect(useAppStore().userInfo.uid).toBe(2)
  })

  test('counts when the session has merely ended', async () => {
    await logIn()
    const letGo = line.holdBack(({ path }) => path.startsWith('platform'))
    const answer = askPlatform()
    // The call must have left before the session expires, or it would go out without one.
    await vi.waitUntil(() => line.calls.length)
    session.expire()
    letGo()
    expect(await answer).toMatchObject({ id: 1 })
  })

  // A login asks for the token, then for the user. Leaving during either makes it answer false and
  // leaves no token behind.
  test.each([
    ['token', asksToken],
    ['user', asksUser],
  ])('logs nobody in who has left meanwhile: the %s', async (_, isSlow) => {
    const letGo = line.holdBack(isSlow)
    const login = session.login(member(1))
    await vi.waitUntil(() => line.calls.some(isSlow))
    session.endSession()
    letGo()
    expect(await login).toBe(false)
    expect(ums.tokenService.exists()).toBe(false)
    expect(useAppStore().isLogin).toBe(false)
  })

  test('puts nobody in the place of a member who has logged in meanwhile', async () => {
    const letGo = line.holdBack(({ body }) => body.username === member(1).username)
    const first = session.login(member(1))
    await logIn(2)
    letGo()
    expect(await first).toBe(false)
    expect(session.user?.uid).toBe(2)
  })
})

test('never shows one member to the next, also without a logout between them', async () => {
  await logIn(1)
  const users: unknown[] = []
  onTestFinished(session.onUserChange((user) => users.push(user?.uid)))
  await logIn(2)
  // At the undefined between them the listener in `index.ts` takes member 1 out of the store and
  // chat, before member 2 comes in.
  expect(users).toEqual([1, undefined, 2])
})

describe('the session of an earlier start', () => {
  // Only a refusal ends the session. `restoreSession` answers false in all these rows, and as long
  // as a token exists `startSession` tries again the next time the app shows.
  test.each([
    ['goes on without network', () => new TypeError('Failed to fetch'), true],
    ['goes on while the server is in trouble', () => refusal(503), true],
    ['goes on while a public network answers with a page of its own', () => webPage(), true],
    ['goes on when the answers make no sense', () => Response.json({ access_token: 'x' }), true],
    ['ends when the server knows nothing of it', () => refusal(401), false],
  ])('%s', async (_, trouble, stays) => {
    await logIn()
    await vi.advanceTimersByTimeAsync(2000)
    line.trouble = trouble
    const restored = session.restoreSession()
    await vi.advanceTimersByTimeAsync(10_000)
    expect(await restored).toBe(false)
    expect(ums.tokenService.exists()).toBe(stays)
    expect(session.user?.uid).toBe(stays ? 1 : undefined)
  })

  test('outlives a listener that fails', async () => {
    await logIn()
    const listener = vi.fn()
    onTestFinished(session.onUserChange(listener))
    // Set after subscribing, which already calls the listener once, so the failure falls into the
    // restoring.
    listener.mockImplementationOnce(() => {
      throw new Error('Chat is broken')
    })
    expect(await session.restoreSession()).toBe(true)
    expect(session.user?.uid).toBe(1)
  })

  test('keeps the rights that are known when only the account answers', async () => {
    await logIn(2)
    line.trouble = ({ path }) => (path.startsWith('platform') ? refusal(503) : undefined)
    expect(await session.restoreSession()).toBe(true)
    expect(session.user).toMatchObject({ uid: 2, isVip: true })
  })
})

test('lets a member out without a connection', async () => {
  await logIn()
  line.trouble = () => new TypeError('Failed to fetch')
  // Leaving must not depend on the server: the token goes although the call fails, and people are
  // told of the failure.
  await session.logout()
  expect(ums.tokenService.exists()).toBe(false)
  expect(notices.dialogs).toMatchObject([{ title: '网络连接失败', confirm: '我知道了' }])
})

// A round asks, renews the token after a 401 and asks again, so two rounds make four questions.
// After three refusals the fourth gets through; a fourth refusal ends the session.
test.each([
  [3, true],
  [4, false],
])('gives the user detail two rounds: refused %i times, the session stays: %s', async (refusals, stays) => {
  line = useLine({ tokenLifetime: 7200 })
  await logIn()
  line.trouble = (call) =>
    asksUser(call) && line.calls.filter(asksUser).length <= refusals ? refusal(401) : undefined
  expect(await Promise.all([session.restoreSession(), session.restoreSession()])).toEqual([stays, stays])
  // Four, not eight: two restorings at the same time share one run.
  expect(line.calls.filter(asksUser)).toHaveLength(4)
  expect(ums.tokenService.exists()).toBe(stays)
})

test('ends a login without a token when the user does not follow', async () => {
  line.trouble = (call) => (asksUser(call) ? refusal(503) : undefined)
  expect(await session.login(member(1))).toBe(false)
  expect(ums.tokenService.exists()).toBe(false)
})

test('offers an unknown member to register, but leaves a silent login to its caller', async () => {
  line.trouble = () => refusal(422, 'NOT_FOUND_USER')
  expect(await session.login(member(1))).toBe(false)
  expect(notices.dialogs).toMatchObject([{ content: '用户不存在，请先注册', confirm: '去注册' }])
  const silent = session.login({ ...member(1), silent_login: true })
  await expect(silent).rejects.toMatchObject({ name: 'AuthError', code: 'NOT_FOUND_USER' })
  expect(notices.dialogs).toHaveLength(1)
})

test('writes no credential to the log', async () => {
  const lines: unknown[] = []
  for (const method of ['log', 'info', 'warn', 'error'] as const) {
    vi.spyOn(console, method).mockImplementation((...values) => void lines.push(...values))
  }
  setLogLevel(LogLevel.DEBUG)

  await session.login({ ...member(1), password: 'wrong' }).catch(() => {})
  await logIn()
  await vi.advanceTimersByTimeAsync(2000)
  await askPlatform()
  line.trouble = (call) => (isRefresh(call) ? refusal(400) : undefined)
  await vi.advanceTimersByTimeAsync(2000)
  await askPlatform().catch(() => {})
  await session.logout()

  const sent = line.calls.flatMap(({ authorization = '', body }) => [
    authorization.replace('Bearer ', ''),
    ...['refresh_token', 'client_secret', 'password'].map((key) => body[key]),
  ])
  // `JSON.stringify` turns an Error into {}, which would hide its message, so its stack is taken.
  const log = lines
    .map((value) => (value instanceof Error ? String(value.stack) : JSON.stringify(value)))
    .join()
  // Proves that the log was caught at all; an empty one would pass the loop below.
  expect(log).toContain('退出登录')
  // `demoPassword` is added by hand, as `logIn` clears the calls of the login. Empty values must
  // go, since every text contains the empty string.
  for (const secret of new Set([demoPassword, ...sent.filter(Boolean)])) expect(log).not.toContain(secret)
})
