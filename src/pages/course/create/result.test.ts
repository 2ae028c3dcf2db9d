/*
 * Runs one order per status through `isSettled` and `bookingResult`.
 */
import { expect, test } from 'vitest'
import type { BookingOrder } from '@/api/records/bookings'
import { bookingResult, isSettled } from './result'

/**
 * Without a status the list of items is empty, so `statusOf` falls back to 2 and the order reads
 * as a timeout.
 */
const order = (status?: number) =>
  ({
    items: status === undefined ? [] : [{ status }],
    display_status_name: '待支付',
    display_tips: '尚未支付',
  }) as BookingOrder

test.each([
  [20, true, '预约成功！'],
  [9, true, '预约失败'],
  [-20, true, '预约失败'],
  [2, false, '查询超时'],
  [0, false, '查询超时'],
  [undefined, false, '查询超时'],
  [3, false, '待支付'],
])('status %s is settled: %s, and reads %s', (status, settled, title) => {
  expect(isSettled(order(status))).toBe(settled)
  expect(bookingResult(order(status)).title).toBe(title)
})
