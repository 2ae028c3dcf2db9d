import { expect, test } from 'vitest'
import { gateNotice } from './gate-notice'

const answer = (code: number) => ({ code, points: 8, due_time: '2030-05-03 10:00:00' })

test.each([
  [{ isLogin: false }, '您还没有登录', 'login'],
  [{ isLogin: false, error: '已下架' }, '已下架', 'login'],
  [{ answer: answer(-1) }, '该视频需支付8个视频点数付费后观影有效期至：2030-05-03 10:00:00', 'pay'],
  [{ answer: answer(-2) }, '请先充值点数或天数', 'recharge'],
  [{ answer: answer(-3) }, '该视频需支付8个视频点数', undefined],
  [{ answer: answer(-1), isFree: true }, '该视频需支付', undefined],
  [{ answer: answer(-2), isFree: true }, '请先充值', undefined],
  [{ answer: answer(-1), error: '已下架' }, '已下架', 'dismiss'],
  [{ answer: answer(-2), error: '已下架' }, '已下架', 'recharge'],
])('%o reads "%s" and offers: %s', (standing, text, action) => {
  const notice = gateNotice({ isLogin: true, ...standing })
  expect(notice?.lines.join('')).toContain(text)
  expect(notice?.action).toBe(action)
})
