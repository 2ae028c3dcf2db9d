/*
 * Runs one plain checkout through the ways to pay and compares the cents due with the order that
 * would be sent. Each row overrides a few fields of `plain`, so a difference in price or order
 * comes from those alone.
 */
import { expect, test } from 'vitest'
import type { CourseConsumeCard } from '@/api/ShortVideoApi'
import { buysElsewhere, orderOf, toPay, type Checkout } from './checkout'

const offer = { start_time: '', end_time: '', status: 1, price: '49.90', valid_days: 90 }
const plain: Checkout = { course: { id: 5, cash_price: '99.90', discount_single: offer }, isIos: false }
const vip = { status: 1, discount_ratio: 0.8 }
/**
 * 99.90 less 29.97 leaves 69.93. The amount is above the exemption of 25.00, so the order carries
 * the code; a later row raises the exemption to 30 and the code stays out.
 */
const card = { id: 7, consume_amount: '29.97', exemption_amount: '25.00', need_pay_amount: '69.93' }
const welfare = { bizId: 'biz', card: card as CourseConsumeCard }
const coupon = (type: number, discount: number) => ({ member_coupon_id: 3, type, discount })

// A factor of 0.8 makes 79.92 of 99.90, for a VIP and for a coupon of type 5 alike. 120 off ends
// at 0, not below it, and type 4 leaves the full price because its saving isn't worked out here.
test.each<[Partial<Checkout>, number, object]>([
  [{}, 9990, { payment: { channel: 30 } }],
  [{ isIos: true }, 9990, { payment: { channel: 60 } }],
  [{ vip }, 7992, { payment: { channel: 30 }, discount_price: 79.92, discount_ratio: 0.8 }],
  [{ vip: { status: 0, discount_ratio: 0.8 } }, 9990, { payment: { channel: 30 } }],
  [{ coupon: coupon(5, 0.8) }, 7992, { payment: { channel: 30 }, member_coupon_id: 3 }],
  [{ coupon: coupon(1, 120) }, 0, { payment: { channel: 30 }, member_coupon_id: 3 }],
  [{ coupon: coupon(4, 1) }, 9990, { payment: { channel: 30 }, member_coupon_id: 3 }],
  [{ offerId: '1' }, 4990, { payment: { channel: 30 }, discount_single_id: '1' }],
  [
    { welfare, vip, isIos: true },
    6993,
    { payment: { channel: 'card', biz_id: 'biz', card_id: 7 }, verify_code: '1234' },
  ],
  [
    { welfare: { ...welfare, card: { ...welfare.card, exemption_amount: '30' } } },
    6993,
    { payment: { channel: 'card', biz_id: 'biz', card_id: 7 } },
  ],
])('%j costs %i cents', (choice, cents, order) => {
  const checkout = { ...plain, ...choice }
  expect(toPay(checkout)).toBe(cents)
  // `toEqual` passes over undefined keys, so rows needn't list an absent partner, coupon or offer.
  expect(orderOf(checkout, '1234')).toEqual({ course_id: 5, from: 'app', extra: expect.anything(), ...order })
})

test('only a VIP with a discount on an iPhone buys in the mini program, and claims a free offer here', () => {
  const onIphone = { isIos: true, vip }
  const cases = [onIphone, { ...onIphone, offerId: '1' }, { isIos: true, vip: { status: 1 } }, { vip }]
  expect(cases.map((one) => buysElsewhere({ ...plain, ...one }))).toEqual([true, false, false, false])
})
