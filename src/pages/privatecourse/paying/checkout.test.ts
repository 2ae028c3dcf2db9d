/*
 * Checks the payment rules as tables: each row gives the terms and the member's choice, and names
 * the result. `checkoutOf` first settles how the class is paid under one of the two profiles, and
 * the price request, order request, displayed total and welfare sums are then derived from that
 * checkout. The last table checks how a booking's status is shown at the end.
 */
import { expect, test } from 'vitest'
import type { UsableCard } from '@/api/records/classes'
import type { ConsumeCard } from '@/api/records/orders'
import type { PrivateCourseInfo } from '@/api/records/private-classes'
import {
  checkoutOf,
  getPrice,
  orderRequest,
  priceRequest,
  welfareSums,
  type Choice,
  type Terms,
} from './checkout'
import { coursePayProfile, reservationProfile } from './profiles'
import { outcomeOf } from './use-booking-result'

/**
 * The fixtures are cast because they carry only the fields that the rules read. Type 2 is a card
 * that runs for a time, which pays for the standard length alone.
 */
const period = { id: 1, type: 2 } as UsableCard
const counted = { id: 2, type: 1 } as UsableCard
const onLeave = { id: 3, type: 1, leave: true } as UsableCard
const course = { price: '300.00', apple_product_id: 'private.1' } as PrivateCourseInfo
/**
 * At 0.00 `hasPrice` is false, which rules out both Apple and WeChat as payment and leaves only a
 * course card.
 */
const unpriced = { ...course, price: '0.00' }
const consumeCard = { id: 7, balance: '18.00', consume_amount: '60.00', exemption_amount: 50 } as ConsumeCard
const welfare = { biz_id: 'w', order_type: 1 as const, cards: [consumeCard] }
const fields = { course_id: 1, coach_id: 1 }

/**
 * An online class outside an iPhone, with no cards, is the starting point, so a row states just
 * what differs from it.
 */
const termsWith = (some: Partial<Terms>): Terms => ({
  course,
  isOnline: true,
  isIos: false,
  cards: [],
  ...some,
})
const byCard = ({ id }: UsableCard) => ({ channel: 10, member_course_card_id: id })
const byWelfare = { channel: 'card', biz_id: 'w', card_id: 7 }

// In the second row a rate of 2 bars the period card, so the chosen id 1 isn't among the usable
// cards and the first usable one, id 2, pays. A choice that can't pay is thus replaced, not
// reported.
test.each<[string, Partial<Terms>, Choice, object | undefined]>([
  ['the first card that is not on leave', { cards: [onLeave, period, counted] }, {}, byCard(period)],
  ['no period card for a long class', { cards: [period, counted], rate: 2 }, { cardId: 1 }, byCard(counted)],
  [
    'money when the length bars all cards',
    { cards: [period], rate: 1.5 },
    { payType: 'card' },
    { channel: 30 },
  ],
  ['the way that the member chose', { cards: [counted] }, { payType: 'wechat' }, { channel: 30 }],
  ['Apple before a card', { cards: [counted], isIos: true }, {}, { channel: 60 }],
  ['Apple without cards', { isIos: true }, {}, { channel: 60 }],
  ['WeChat for a class in person', { isIos: true, isOnline: false }, {}, { channel: 30 }],
  [
    'a card where Apple has no price',
    { cards: [counted], isIos: true, course: unpriced },
    {},
    byCard(counted),
  ],
  ['nothing without card and price', { course: unpriced }, {}, undefined],
  ['a welfare card', { welfare }, { isPaywelfare: true }, byWelfare],
  [
    'no welfare card without its terms',
    { welfare: { biz_id: 'w', cards: [consumeCard] } },
    { isPaywelfare: true },
    { channel: 30 },
  ],
  ['no welfare card without a price', { welfare, course: unpriced }, { isPaywelfare: true }, undefined],
])('a reservation is paid with %s', (_, terms, choice, payment) => {
  const checkout = checkoutOf(reservationProfile, termsWith(terms), choice)
  // The request itself is undefined when nothing can pay, hence the optional access.
  expect(priceRequest(checkout, fields)?.payment).toEqual(payment)
})

// Refusal depends on the way that pays, not on what is offered: in the third row a usable card
// exists, but the member chose WeChat, which can't pay for an online class on an iPhone here.
test.each<[Partial<Terms>, Choice, string[], boolean]>([
  [{ isIos: true }, {}, ['card'], true],
  [{ isIos: true, cards: [counted] }, {}, ['card'], false],
  [{ isIos: true, cards: [counted], welfare }, { payType: 'wechat', isPaywelfare: true }, ['card'], true],
  [{ isIos: true, isOnline: false }, {}, ['card', 'wechat'], false],
])('the pay page with %j and %j offers %j; refused: %s', (some, choice, ways, isRefused) => {
  const checkout = checkoutOf(coursePayProfile, termsWith(some), choice)
  expect([coursePayProfile.payTypes(checkout), coursePayProfile.isRefused(checkout)]).toEqual([
    ways,
    isRefused,
  ])
})

test('an order by welfare card carries its terms and its code', () => {
  const checkout = checkoutOf(reservationProfile, termsWith({ welfare }), { isPaywelfare: true })
  // The start is split at its space into date and time.
  const order = orderRequest(checkout, fields, { start: '2030-03-06 09:05', remark: '', code: '123456' })
  expect(order).toMatchObject({
    date: '2030-03-06',
    start_time: '09:05',
    order_type: 1,
    verify_code: '123456',
  })
})

// A counted card turns the total into uses, a period card shows 0.00 whatever the total, and
// without a card the total is money.
test.each([
  [[counted], 2, '2次'],
  [[period], 1, '0.00'],
  [[], '450.00', '450.00'],
])('with the cards %j a total of %s reads %s', (cards, total, text) => {
  expect(getPrice(checkoutOf(reservationProfile, termsWith({ cards }), {}), total)).toBe(text)
})

// Order type 1 takes the card's own actual amount. For type 2 a rest to pay means the card is
// emptied: with 42.00 of 60.00 left to pay, the balance of 18.00 goes. With no rest it loses the
// full 60, a number here because the code converts it.
test.each([
  [1, { actual_consume_amount: '12.00' }, '12.00'],
  [2, { need_pay_amount: '42.00' }, '18.00'],
  [2, { need_pay_amount: '0.00' }, 60],
] as const)('order type %i with %j takes %s', (order_type, more, amount) => {
  const terms = termsWith({ welfare: { ...welfare, order_type, cards: [{ ...consumeCard, ...more }] } })
  const sums = (some?: Partial<Terms>) =>
    welfareSums(checkoutOf(reservationProfile, { ...terms, ...some }, {}))
  // No server price is passed in, so these sums come from the card alone.
  expect(sums()).toEqual({ allowed: '60.00', taken: amount })
  // Nobody knows yet what another length or a venue takes.
  expect([sums({ rate: 2 }), sums({ hasVenue: true })]).toEqual([{}, {}])
})

// -20 and 3 share a title but not a state: the first has failed, while the second, like a missing
// status, still waits.
test.each([
  [5, 'success', '提交成功'],
  [20, 'success', '预约成功'],
  [9, 'failed', '预约失败'],
  [-20, 'failed', '查询超时'],
  [3, 'waiting', '查询超时'],
  [undefined, 'waiting', '查询超时'],
])('status %s ends as %s, %s', (status, state, title) => {
  expect(outcomeOf(status, { title: '提交成功', text: '' })).toMatchObject({ state, title })
})
