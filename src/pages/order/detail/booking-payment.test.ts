/*
 * Checks the price and payment texts together for different first payments.
 */
import { expect, test } from 'vitest'
import type { BookingOrder } from '@/api/records/bookings'
import { paymentName, priceText } from './booking-payment'

/**
 * The total is a string of yuan unless a case sets it; for course cards it is a number of uses.
 */
const booking = (some: Partial<BookingOrder>) => ({ total: '88.00', ...some }) as BookingOrder

const card = { course_card: { name: '五十次团课卡' }, payments: [{ channel: 10 as const }] }
// A welfare card shows ￥0 although the total is 88.00, and a card that is gone has an empty name.
test.each([
  ['a course card', { ...card, total: 3 }, ['3次', '五十次团课卡']],
  ['a card that is gone', { ...card, course_card: null, total: 1 }, ['1次', '']],
  ['a welfare card', { payments: [{ channel: 50 as const }] }, ['￥0', '联卡券支付']],
  ['WeChat', { payments: [{ channel: 30 as const }] }, ['￥88.00', '微信支付']],
  ['nothing yet', { payments: [] }, ['￥88.00', '']],
])('paid with %s', (_, some, texts) => {
  expect([priceText(booking(some)), paymentName(booking(some))]).toEqual(texts)
})
