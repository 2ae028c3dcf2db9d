import { expect, test, vi } from 'vitest'
import type { BookingOrder } from '@/api/BookingApi'
import { place } from '@/platform/place'
import { classForm, classMode, openMap, paymentName, priceText, refundText } from './booking'

const booking = (some: Partial<BookingOrder>) => ({ total: '88.00', book_count: 1, ...some }) as BookingOrder

test.each([
  [{ type: 2, course_class_mode: 3 }, '到店', '私教 ｜ 到店'],
  [{ type: 1, course_class_mode: 3, class_mode: 0 }, '场馆', '团课 ｜ 场馆'],
  [{ type: 4, course_class_mode: 1, class_mode: 1 }, '线上', '团课 ｜ 线上'],
  [{ type: 3, course_class_mode: 9, class_mode: 0 }, '', '企业 ｜ 场馆'],
])('a class of %j is held "%s"', (some, mode, form) => {
  expect([classMode(booking(some)), classForm(booking(some))]).toEqual([mode, form])
})

const card = { course_card: { name: '五十次团课卡' }, payments: [{ channel: 10 as const }] }
test.each([
  ['a course card', { ...card, total: 3 }, ['3次', '五十次团课卡']],
  ['a card that is gone', { ...card, course_card: null, total: 1 }, ['1次', '']],
  ['a welfare card', { payments: [{ channel: 50 as const }] }, ['￥0', '联卡券支付']],
  ['WeChat', { payments: [{ channel: 30 as const }] }, ['￥88.00', '微信支付']],
  ['nothing yet', { payments: [] }, ['￥88.00', '']],
])('paid with %s', (_, some, texts) => {
  expect([priceText(booking(some)), paymentName(booking(some))]).toEqual(texts)
})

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

test('the map opens where the class is, though its point begins with the longitude', async () => {
  const open = vi.spyOn(place, 'open').mockResolvedValue()
  await openMap(booking({ store_point: '116.40,39.90', address: '建国路' }))
  expect(open).toHaveBeenCalledWith({ longitude: 116.4, latitude: 39.9, name: '建国路' })
})
