import { expect, test } from 'vitest'
import type { BookingOrder } from '@/api/BookingApi'
import { bookingResult, isSettled } from './result'

const order = (status?: number) =>
  ({
    items: status === undefined ? [] : [{ status }],
    display_status_name: '待支付',
    display_tips: '尚未支付',
  }) as BookingOrder

test.each([
  // status, settled when paid, settled when the payment was cancelled
  [20, true, true, '预约成功！'],
  [9, true, true, '预约失败'],
  [-20, true, true, '预约失败'],
  [2, false, false, '查询超时'],
  [0, false, false, '查询超时'],
  [undefined, false, false, '查询超时'],
  [3, false, true, '待支付'],
])('status %s', (status, whenPaid, whenCancelled, title) => {
  expect([isSettled(order(status), false), isSettled(order(status), true)]).toEqual([whenPaid, whenCancelled])
  expect(bookingResult(order(status)).title).toBe(title)
})
