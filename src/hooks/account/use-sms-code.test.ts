/*
 * Drives `useSmsCode` through the life of a code on a fake clock: the tap, the server's answer two
 * seconds later, the minute of waiting and the release. The tests vary the moment from which the
 * minute counts, then turn to a bad phone number and to refusals by the server. What the member is
 * told is read from the shell's notices.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ApiError } from '@/client/errors'
import { notices } from '@/shell/notices'
import { inPage } from '../../../tests/in-page'
import { useSmsCode } from './use-sms-code'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())
/**
 * The async form also lets promises settle between timers, so the answer of `slowly` has reached
 * the code before the next check.
 */
const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000)

/** A code that the server sends after two seconds. */
const slowly = async () => {
  await new Promise((done) => setTimeout(done, 2000))
  return { sms_token: 'token' }
}

// After one second the answer is still out. With 'answer' the label hasn't changed, though the
// button is blocked; with 'both' the count has run from the tap to 59. The answer at two seconds
// starts either at 60.
test.each([
  ['answer', '获取验证码', '重新发送(60)'],
  ['both', '重新发送(59)', '重新发送(60)'],
] as const)('sends one code a minute, counted from the %s', async (countsFrom, whileSending, afterwards) => {
  const send = vi.fn(slowly)
  const code = await inPage(() => useSmsCode(send, { countsFrom }))
  expect(code.problem).toBe('请先获取验证码')
  void code.ask()
  // A second tap while the first is still being sent; the count of calls below proves that it
  // sends nothing.
  void code.ask()
  await seconds(1)
  expect(code).toMatchObject({ label: whileSending, isBlocked: true })
  await seconds(1)
  expect(code).toMatchObject({ label: afterwards, isBlocked: true, problem: '请输入验证码' })
  code.typed = '123456'
  expect(code).toMatchObject({ problem: '', proof: { sms_code: '123456', sms_token: 'token' } })
  // 59 of the 60 seconds since the answer have passed, so this request is still swallowed. The one
  // second after it frees the button.
  await seconds(59)
  await code.ask()
  expect(send).toHaveBeenCalledOnce()
  await seconds(1)
  expect(code).toMatchObject({ label: '获取验证码', isBlocked: false })
})

test('can count on when the answer comes', async () => {
  const code = await inPage(() => useSmsCode(slowly, { countsFrom: 'tap' }))
  void code.ask()
  await seconds(2)
  // Counted from the tap, the two seconds of sending are already gone: 60 - 2 = 58.
  expect(code).toMatchObject({ label: '重新发送(58)', isAsked: true })
})

test('says what is wrong with the phone number instead of sending', async () => {
  const send = vi.fn(slowly)
  const code = await inPage(() => useSmsCode(send, { check: () => '请输入手机号' }))
  await code.ask()
  expect(notices.toast?.text).toBe('请输入手机号')
  expect(send).not.toHaveBeenCalled()
})

const limited = { code: 'SMS_LIMIT', message: '太频繁', limit_at: '2030-01-01 08:00:43' }

test.each([
  [422, limited, '短信发送受限,请42秒后再试'],
  [429, limited, '短信发送受限,请42秒后再试'],
  [422, { code: 'INVALID_MOBILE', message: '号码有误' }, '号码有误'],
])('is free again at once after a refusal, and says why', async (status, body, words) => {
  // Month 0 is January. From 08:00:00.4 to the limit at 08:00:43 it is 42.6 seconds, and the
  // message is expected to say 42.
  vi.setSystemTime(new Date(2030, 0, 1, 8, 0, 0, 400))
  const code = await inPage(() =>
    useSmsCode(() => Promise.reject(new ApiError(status, body)), { countsFrom: 'tap' }),
  )
  await code.ask()
  expect(notices.toast?.text).toBe(words)
  // With 'tap' the count had begun before the refusal came, so it must be taken back: otherwise
  // the member would wait a minute for a code that was never sent.
  expect(code).toMatchObject({ label: '获取验证码', isBlocked: false, isAsked: false })
})
