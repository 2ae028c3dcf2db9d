/*
 * Pins `lateWarning` to a clock that stands at 17:00 local time on 31 January 2030, so that the
 * distance to every start and notify time is fixed.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { lateWarning } from './use-book-class'

beforeEach(() => void vi.useFakeTimers({ now: new Date(2030, 0, 31, 17, 0) }))
afterEach(() => void vi.useRealTimers())

const near = '课程已经临近，请确保有充足的时间准备，预约后不可取消'

// A notify time 30 seconds ahead already counts as reached, since whole minutes give 0 there; one
// two minutes ahead doesn't.
test.each([
  ['four and a half minutes before', '17:04:30', '马上开始', '17:00:00', '马上开始'],
  ['after the start, where the server has nothing to say', '16:59:00', '', '16:00:00', ''],
  ['six minutes before', '17:06:00', '马上开始', '16:06:00', near],
  ['half a minute before it counts as late', '18:00:30', '马上开始', '17:00:30', near],
  ['two minutes before it counts as late', '18:02:00', '马上开始', '17:02:00', ''],
])('%s', (_, start, start_at_five_msg, notify, text) => {
  const times = { start_at_five: `2030-01-31 ${start}`, order_notify_time: `2030-01-31 ${notify}` }
  expect(lateWarning({ ...times, start_at_five_msg })).toBe(text)
})

test('a class without such times never warns', () => {
  expect(lateWarning({ start_at_five_msg: '马上开始', order_notify_time: '' })).toBe('')
})
