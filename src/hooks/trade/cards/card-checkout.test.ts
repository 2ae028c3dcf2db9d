import { expect, test } from 'vitest'
import type { CardSpec } from '@/api/CourseCardApi'
import type { MemberCoupon } from '@/api/records/coupons'
import type { ConsumeCard } from '@/api/records/orders'
import {
  firstPeriod,
  miniProgramPath,
  nextStep,
  priceRequest,
  purchaseRequest,
  renewalRequest,
  type Purchase,
} from './card-checkout'

const card = {
  id: 5,
  course_card_id: 50,
  organization_id: 1,
  price: '900.00',
  original_price: '1000.00',
} as CardSpec
const coupon = { member_coupon_id: 77 } as MemberCoupon
const plan = {
  id: 3,
  term_count: 9,
  course_card_spec_id: 6,
  items: [1, 2].map((period) => ({ period, amount: 450 })),
}
const strict = { id: 2, exemption_amount: '300.00' } as ConsumeCard
const lax = { id: 1 } as ConsumeCard

const using = (...chosen: ConsumeCard[]) => ({ welfare: { bizId: 'b', offered: [lax, strict], chosen } })
const purchase = (some: Partial<Purchase>): Purchase => ({
  card,
  hallId: 4,
  isIos: false,
  isStudio: true,
  welfare: { bizId: '', offered: [], chosen: [] },
  ...some,
})

const plain = { course_card_id: 50, course_card_spec_id: 5, hall_id: 4 }

test.each<[string, Partial<Purchase>, object]>([
  ['a card', {}, plain],
  [
    'a package, at its own studio',
    { packageId: '9', card: { ...card, hall_id: 2 } },
    { pack_promotion_id: '9', hall_id: 2 },
  ],
  ['a promotion', { card: { ...card, promotion_item_id: 8 } }, { ...plain, promotion_item_id: 8 }],
  ['a coupon', { coupon }, { ...plain, privileges: { coupon: { id: 77 } } }],
  ['welfare cards that are only offered', using(), plain],
  ['welfare cards in their order', using(strict, lax), { ...plain, consume_cards: [2, 1], biz_id: 'b' }],
  ['a plan', { plan }, { ...plain, course_card_spec_id: 6, installment_term_count: 2 }],
  ["a link's discount", { discountId: '1' }, { ...plain, temporary_discounts_id: '1' }],
  [
    'a discount that is over',
    { discountId: '1', card: { ...card, temporary_discount_error: '过期' } },
    plain,
  ],
])('the price of %s', (_, some, body) => {
  expect(priceRequest(purchase(some))).toEqual(body)
})

test.each([
  [false, false, 4, 30],
  [true, true, 3, 30],
  [true, false, 3, 60],
])('iPhone %s, studio %s: from %i by channel %i', (isIos, isStudio, from, channel) => {
  expect(purchaseRequest(purchase({ isIos, isStudio }))).toMatchObject({
    from,
    org_id: 1,
    payment: { channel },
  })
})

test.each<[string, Partial<Purchase>, string, string]>([
  ['nothing offered', {}, '900', 'order'],
  ['offered on an iPhone', { ...using(), isIos: true, coupon }, '900', 'miniProgram'],
  ['offered and unused', using(), '900', 'reminder'],
  ['a coupon instead', { ...using(), coupon }, '600', 'order'],
  ['a discount instead', { ...using(), discountId: '1' }, '600', 'order'],
  ['a card without a limit', using(lax), '600', 'order'],
  ['just below the limit', using(lax, strict), '700.01', 'order'],
  ['at the limit', using(lax, strict), '700.00', 'code'],
  ['no original price', { ...using(strict), card: { ...card, original_price: undefined } }, '700', 'order'],
])('a tap with %s', (_, some, actual_price, step) => {
  expect(nextStep(purchase(some), { actual_price })).toBe(step)
})

test('the mini program is told the card or the package', () => {
  expect([using(), { packageId: '9' }].map((some) => miniProgramPath(purchase(some)))).toEqual([
    '/pages/buyCard/detail/index?id=5&hall_id=4&biz_id=b',
    '/pages/buyCard/detail/index?promotion_id=9',
  ])
})

test('what is left of the first period is counted in cents', () => {
  const price = { installment_items: [{ amount: '100.10' }], privilege_total: '16.70' }
  expect(firstPeriod(purchase({ coupon }), price).waitPrice).toBe(83.4)
  expect(firstPeriod(purchase({}), price).waitPrice).toBe(100.1)
})

test('a renewal names welfare cards only when they are to pay', () => {
  expect(renewalRequest(7, using().welfare)).not.toHaveProperty('biz_id')
  expect(renewalRequest(7, using(strict, lax).welfare)).toMatchObject({
    installments_id: 7,
    consume_cards: [2, 1],
  })
})
