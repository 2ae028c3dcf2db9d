/*
 * Fixes the texts for the price, the means of payment and the refund, by payment channel. For a
 * course card the total counts uses, otherwise it is money.
 */
import { expect, test } from 'vitest'
import type { BookingOrder } from '@/api/records/bookings'
import { paymentName, priceText, refundText } from './booking-payment'

/**
 * One place at 88.00 unless a case says otherwise; the cast lets a case name only the fields it
 * needs.
 */
const booking = (some: Partial<BookingOrder>) => ({ total: '88.00', book_count: 1, ...some }) as BookingOrder

const card = { course_card: { name: '五十次团课卡' }, payments: [{ channel: 10 as const }] }
// A welfare card shows ￥0 although the total is still 88.00.
test.each([
  ['a course card', { ...card, total: 3 }, ['3次', '五十次团课卡']],
  ['a card that is gone', { ...card, course_card: null, total: 1 }, ['1次', '']],
  ['a welfare card', { payments: [{ channel: 50 as const }] }, ['￥0', '联卡券支付']],
  ['WeChat', { payments: [{ channel: 30 as const }] }, ['￥88.00', '微信支付']],
  ['nothing yet', { payments: [] }, ['￥88.00', '']],
])('paid with %s', (_, some, texts) => {
  expect([priceText(booking(some)), paymentName(booking(some))]).toEqual(texts)
})

// The refund is the share of the places given back: 3 uses over 3 places make 1, and 244.00 over 3
// makes 81.33 with a mark for "about". Two payments name no amount.
test.each([
  ['one of three card uses', { ...card, total: 3, book_count: 3 }, 1, '1次将退回五十次团课卡'],
  ['a card that runs for a time', { ...card, total: 0 }, 1, ''],
  ['all that the balance paid', { payments: [{ channel: 20 as const }] }, 1, '￥88将退回账户余额'],
  [
    'a third that is no whole cent',
    { payments: [{ channel: 30 as const }], total: '244.00', book_count: 3 },
    1,
    '约￥81.33将原路退回',
  ],
  [
    'WeChat beside a welfare card',
    { payments: [{ channel: 30 as const }, { channel: 50 as const }] },
    1,
    '支付的费用将原路退回',
  ],
  ['an order that nobody paid', { payments: [] }, 1, ''],
])('gives back %s', (_, some, places, text) => {
  expect(refundText(booking(some), places)).toBe(text)
})
