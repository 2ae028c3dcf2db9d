/*
 * Sends requests straight to the studio's app, with no port opened, and checks sessions, accounts,
 * SMS codes, payments, paging, uploads and the socket. `open` makes a studio with a clock that
 * stands still until a test adds to `now`. Most tests then go through `ask`, with `tokenOf`,
 * `proof` and `logIn` built on it for the usual ways in. Payments and the socket are also reached
 * directly through `studio.use`.
 */
import { beforeEach, describe, expect, test } from 'vitest'
import { paged } from './answers.ts'
import type { StudioOptions } from './core.ts'
import type { DemoName } from './account/data/members.ts'
import { payments } from './trade/payments.ts'
import { demoCode } from './account/sms-codes.ts'
import { socket } from './socket.ts'
import { createStudio } from './studio.ts'

const client = { client_id: '7', client_secret: 'secret' }
const minute = 60_000
let now: number
let studio: ReturnType<typeof createStudio>

/**
 * A test may call this again to set options. It replaces the studio from `beforeEach`, so tokens
 * must be fetched afterwards.
 */
function open(options: StudioOptions = {}) {
  now = Date.parse('2030-05-01T10:00:00')
  studio = createStudio({ now: () => now, ...options })
}
// Wrapped in a function because Vitest hands its hooks a context, which `open` would take for
// options.
beforeEach(() => open())

/**
 * The fields of several answers in one type; a given answer holds just some of them.
 */
interface Answer {
  status: number
  code: string
  data: Record<string, string>
  access_token: string
  refresh_token: string
  social_auth_code: string
}

/**
 * A body makes it a POST, so a POST with nothing to say must still pass `{}`, as the logout does.
 */
async function ask(path: string, { token, body }: { token?: string; body?: object } = {}): Promise<Answer> {
  const answer = await studio.app.request(`/api/${path}`, {
    method: body ? 'POST' : 'GET',
    headers: { 'Content-Type': 'application/json', ...(token && { Authorization: `Bearer ${token}` }) },
    body: body && JSON.stringify(body),
  })
  // The body is spread last, so a `status` field in the JSON would replace the HTTP status.
  return { status: answer.status, ...(await answer.json()) }
}

async function tokenOf(as: DemoName): Promise<string> {
  const { data } = await ask('demo/login', { body: { as } })
  return data.access_token!
}

/**
 * The demo code is a constant, so it is the `sms_token` that ties a proof to its phone. With a
 * login token the code is asked for on the member's own route, where callers may leave `mobile`
 * empty.
 */
async function proof(scene: string, mobile: string, token?: string) {
  const path = token ? 'ums/user/sms-code' : 'ums/member/sms-code'
  const { data } = await ask(path, { token, body: { scene, mobile } })
  return { sms_code: demoCode, sms_token: data.sms_token }
}

const logIn = (body: object) => ask('ums/member/token', { body: { ...client, ...body } })

describe('a token', () => {
  test('is asked for, runs out, is renewed, and ends with the session', async () => {
    open({ tokenLifetime: 60 })
    const first = await logIn({ grant_type: 'social', provider: 'wechat', code: 'wechat-plain' })
    // Uses the first refresh token each time, since renewing doesn't change it.
    const renew = () => logIn({ grant_type: 'refresh_token', refresh_token: first.refresh_token })
    const status = async (token?: string) => (await ask('ums/user/detail', { token })).status

    expect(await status()).toBe(401)
    expect(await status(first.access_token)).toBe(200)
    // Exactly the lifetime of 60 seconds: a token must end later than now, so it is already out.
    now += minute
    expect(await status(first.access_token)).toBe(401)

    const { access_token: second } = await renew()
    expect(await status(second)).toBe(200)
    // Logging out drops the refresh token. The second access token, though still in time, leads to
    // no member any more, and renewing fails as well.
    await ask('ums/user/logout', { token: second, body: {} })
    expect(await status(second)).toBe(401)
    expect((await renew()).status).toBe(401)
  })
})

describe('an account', () => {
  test('is locked for a day after the fifth wrong password', async () => {
    const tryWith = (password: string) => logIn({ grant_type: 'password', username: '13800000001', password })
    const codes = []
    // Six tries: four are plainly wrong, the fifth sets the lock and the sixth meets it.
    for (let attempt = 0; attempt < 6; attempt++) codes.push((await tryWith('wrong')).code)
    expect(codes).toEqual([...Array(4).fill('invalid_password'), 'password_limit', 'password_limit'])
    // 25 hours, one more than the lock lasts.
    now += 25 * 60 * minute
    expect((await tryWith('Lumora@123')).status).toBe(200)
  })

  test('of WeChat is bound by the phone that proves itself, and to nobody else', async () => {
    const wechat = () => logIn({ grant_type: 'social', provider: 'wechat', code: 'wechat-new' })
    const refused = await wechat()
    expect(refused).toMatchObject({ status: 400, code: 'SOCIAL_PROVIDER_NOT_AUTH' })
    // The refusal carries the code that links the later phone login to this WeChat account.
    const { social_auth_code } = refused
    const code = await proof('signin', '13800000002')
    const bind = (username: string) => logIn({ grant_type: 'sms_code', username, social_auth_code, ...code })

    // The proof belongs to another phone, so it is refused, but the failed try doesn't use it up.
    expect(await bind('13800000001')).toMatchObject({ status: 422, code: 'SMS_CODE_ERROR' })
    // The same number with country code, space and dashes is recognised as the proven phone.
    expect(await bind('+86 138-0000-0002')).toMatchObject({ status: 200 })
    // A proof works once; this second use fails although the phone is right.
    expect(await bind('13800000002')).toMatchObject({ status: 422, code: 'SMS_CODE_ERROR' })

    // WeChat alone is enough now, and leads to the member whose phone was proven.
    const { access_token: token } = await wechat()
    expect((await ask('ums/user/detail', { token })).data).toMatchObject({ uid: 2 })
  })

  test('changes its phone only with the action code of its own old phone', async () => {
    const [plain, vip] = [await tokenOf('plain'), await tokenOf('vip')]
    // Without a new number, this call proves the old phone and answers with the action code.
    const old = await ask('ums/user/change-phone', { token: vip, body: await proof('change_phone', '', vip) })
    const change = async (token: string) => {
      const body = {
        mobile: '13911112222',
        action_code: old.data,
        ...(await proof('bind_phone', '13911112222', token)),
      }
      return ask('ums/user/change-phone', { token, body })
    }
    // The proof for the new phone is the plain member's own, so the refusal comes from the VIP's
    // action code. That code still works for its owner in the next step.
    expect(await change(plain)).toMatchObject({ status: 400, code: 'ACTION_CODE_ERROR' })
    expect(await change(vip)).toMatchObject({ status: 200 })
    expect((await ask('ums/user/detail', { token: vip })).data).toMatchObject({ mobile: '13911112222' })
  })

  test('that is removed lets nobody in, and frees its phone when its wait is over', async () => {
    const token = await tokenOf('plain')
    await ask('ums/user/destroy', { token, body: await proof('destroy_user', '', token) })
    expect((await ask('ums/user/detail', { token })).status).toBe(401)

    const mobile = '13800000001'
    // Asks for a new code at each call, since the second comes eight days after the first.
    const enter = async () =>
      logIn({ grant_type: 'sms_code', username: mobile, ...(await proof('signin', mobile)) })
    // While the wait lasts, the phone still belongs to the account that is going.
    expect(await enter()).toMatchObject({ status: 400, code: 'DESTROYING' })
    now += 8 * 24 * 60 * minute
    expect(await enter()).toMatchObject({ code: 'NOT_FOUND_USER' })
  })
})

test('sends five codes a minute to one phone, and says when the next may go', async () => {
  for (let sent = 0; sent < 5; sent++) await proof('signin', '13800000001')
  // 20 seconds on, the sixth code is refused; the time given is one minute after the first five
  // were sent at 10:00:00.
  now += 20_000
  const body = { scene: 'signin', mobile: '13800000001' }
  expect(await ask('ums/member/sms-code', { body })).toMatchObject({
    code: 'SMS_LIMIT',
    limit_at: '2030-05-01 10:01:00',
  })
  // With these 40 seconds the full minute is over, and the limit no longer counts the five.
  now += 40_000
  expect((await ask('ums/member/sms-code', { body })).status).toBe(200)
})

describe('a payment', () => {
  test('settles its order once, whichever way and however often it is reported', async () => {
    let paid = 0
    const trade = studio.use(payments).charge(99, () => paid++)
    const { prepayid } = trade!.app_order_data!
    // Paid twice here and reported once more by receipt. The repeated receipt is still answered as
    // a success, yet the callback has run once.
    await ask('demo/pay', { body: { prepayid } })
    await ask('demo/pay', { body: { prepayid } })
    const receipt = { out_trade_no: trade!.out_trade_no, receipt_data: 'receipt' }
    expect((await ask('payment/completepurchase', { body: receipt })).data).toEqual({ errcode: 0 })
    expect(paid).toBe(1)
    expect((await ask('demo/pay', { body: { prepayid: 'another' } })).status).toBe(404)
  })

  test('of nothing is settled at once', () => {
    let paid = 0
    // There is nothing to pay, so no trade comes back and the callback has run before `charge`
    // returns.
    expect(studio.use(payments).charge(0, () => paid++)).toBeUndefined()
    expect(paid).toBe(1)
  })
})

test('cuts lists into pages', () => {
  const rows = [1, 2, 3, 4, 5]
  // Page and size may be text, as a query delivers them. Five rows by two make three pages, and
  // the second holds rows 3 and 4.
  expect(paged(rows, { page: '2', size: '2' })).toMatchObject({
    data: [3, 4],
    current_page: 2,
    last_page: 3,
    total: 5,
  })
  // A page past the end is empty rather than an error, and an empty list still has one page.
  expect(paged(rows, { page: 4, size: 2 }).data).toEqual([])
  expect(paged([], {})).toMatchObject({ data: [], current_page: 1, last_page: 1 })
})

test('keeps what a member uploads, and serves it in pieces', async () => {
  const form = new FormData()
  form.append('files[]', new File(['0123456789'], 'Notes #1.TXT'))
  // Doesn't use `ask`, which sends JSON. No content type is set, because the request derives it,
  // with its boundary, from the form.
  const upload = (token: string) =>
    studio.app.request('/api/file/upload?bucket=crm', {
      method: 'POST',
      body: form,
      headers: { Authorization: `Bearer ${token}` },
    })
  expect((await upload('nobody')).status).toBe(401)
  const { data } = await (await upload(await tokenOf('vip'))).json()
  const [{ path, url }] = data
  // The space and the `#` are gone from the stored name, while the case of the ending is kept.
  expect(path).toMatch(/^crm\/.+\/Notes_1\.TXT$/)

  const read = async (range?: string) => {
    const answer = await studio.app.request(url, { headers: range ? { range } : {} })
    return [answer.status, await answer.text()]
  }
  expect(await read()).toEqual([200, '0123456789'])
  // Both ends of a range are included, so 2-4 is three bytes; -3 means the last three. The file
  // ends at byte 9, so a range from 10 can't be met.
  expect(await read('bytes=2-4')).toEqual([206, '234'])
  expect(await read('bytes=-3')).toEqual([206, '789'])
  expect(await read('bytes=10-')).toEqual([416, ''])
})

test('carries a channel only to the member it is for, on every phone they hold', async () => {
  // The broken message below is reported as an error, which this keeps out of the test's output.
  open({ report: () => {} })
  const hub = studio.use(socket)
  const heard: string[] = []
  const connect = async (as: DemoName, phone: string) =>
    hub.connect(await tokenOf(as), (text) => heard.push(`${phone} ${text}`))!
  // Whoever speaks, the answer goes to member 2, the VIP, so the plain phone must hear nothing.
  const line = hub.channel('chat', (data, from) => line.send(2, { data, from }))
  const plain = await connect('plain', 'first')
  await connect('vip', 'second')
  const tablet = await connect('vip', 'third')

  // Not JSON: the error is caught, and the same connection still delivers the next message.
  plain.receive('no message at all')
  plain.receive('{"channel":"chat","data":"hello"}')
  // Closing takes away one phone; the VIP's other one still gets the last message.
  tablet.close()
  plain.receive('{"channel":"chat","data":"again"}')
  const message = (data: string) => JSON.stringify({ channel: 'chat', data: { data, from: 1 } })
  expect(heard).toEqual([
    `second ${message('hello')}`,
    `third ${message('hello')}`,
    `second ${message('again')}`,
  ])
  expect(hub.connect('nobody', () => {})).toBeUndefined()
})
