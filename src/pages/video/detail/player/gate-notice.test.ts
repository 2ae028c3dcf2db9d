/*
 * Checks which words and which button a viewer gets for each standing towards a video.
 */
import { expect, test } from 'vitest'
import { gateNotice } from './gate-notice'

/**
 * Points and date stay the same, so differences between the rows come from the code, the free flag
 * or the error.
 */
const answer = (code: number) => ({ code, points: 8, due_time: '2030-05-03 10:00:00' })

test.each([
  [{ isLogin: false }, '您还没有登录', 'handleLogin'],
  [{ isLogin: false, errorMessage: '已下架' }, '已下架', 'handleLogin'],
  [
    { verifyData: answer(-1) },
    '该视频需支付8个视频点数付费后观影有效期至：2030-05-03 10:00:00',
    'handleConfirm',
  ],
  [{ verifyData: answer(-2) }, '请先充值点数或天数', 'handleRecharge'],
  [{ verifyData: answer(-3) }, '该视频需支付8个视频点数', undefined],
  [{ verifyData: answer(-1), isFree: true }, '该视频需支付', undefined],
  [{ verifyData: answer(-2), isFree: true }, '请先充值', undefined],
  [{ verifyData: answer(-1), errorMessage: '已下架' }, '已下架', 'errorConfirm'],
  [{ verifyData: answer(-2), errorMessage: '已下架' }, '已下架', 'handleRecharge'],
])('%o reads "%s" and offers: %s', (standing, text, action) => {
  // Rows are logged in unless they say otherwise, because `standing` is spread last.
  const notice = gateNotice({ isLogin: true, ...standing })
  expect(notice?.lines.join('')).toContain(text)
  expect(notice?.action).toBe(action)
})
