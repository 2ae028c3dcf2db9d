/*
 * Sets the clock to noon of 15 January 2030 and gives the times as days before or after it.
 * "Running, sign-up closed", for example, closed on the 14th and ends on the 16th, so 11 becomes
 * 14.
 */
import { expect, test, vi } from 'vitest'
import { deriveActivityStatus } from './activity-status'

test.each([
  ['open for sign-up', 11, [-1, 1, 2], 11],
  ['not open yet', 11, [1, 2, 3], 15],
  ['running, sign-up closed', 11, [-2, -1, 1], 14],
  ['over', 13, [-3, -2, -1], 13],
  ['paused', 12, [-1, 1, 2], 12],
])('an activity that is %s', (_, status, [from = 0, to = 0, end = 0], shown) => {
  const now = new Date(2030, 0, 15, 12)
  vi.useFakeTimers({ now })
  const day = (offset: number) => `2030-01-${15 + offset} 12:00:00`
  const times = { signup_start_time: day(from), signup_end_time: day(to), end_time: day(end) }
  expect(deriveActivityStatus({ status, ...times })).toBe(shown)
  vi.useRealTimers()
})
