/*
 * Checks the payment rules as plain functions of one `Checkout`, with no server behind them.
 * `checkout` builds a complete purchase by WeChat, and the tests lay small overrides over it.
 * Overrides replace whole fields, so whatever changes the class goes through `planWith`, which
 * keeps the rest of the plan.
 */
import { describe, expect, test } from 'vitest'
import type { CoursePlan, UsableCard } from '@/api/records/classes'
import type { MemberCoupon } from '@/api/records/coupons'
import type { ConsumeCard } from '@/api/records/orders'
import {
  bookingRequest,
  canPay,
  canUseCard,
  chooseDefaultPayment,
  consumeAmount,
  couponOff,
  getPrice,
  hasPay,
  owesMoney,
  payTypes,
  placeLimit,
  priceRequest,
  resultAddress,
  type Checkout,
} from './checkout'

/**
 * Six of sixteen places are taken, so ten are left, more than the card's limit of 5 or the 3 that
 * money buys. Free places set the limit only where a row changes these counts.
 */
const plan = {
  id: 7,
  hall_id: 1,
  organization_id: 9,
  price: '88.00',
  current_status: 1,
  max_order: 16,
  has_order: 6,
} as CoursePlan
const card = { id: 31, type: 1, max_companion: 5 } as UsableCard
const timeCard = { ...card, type: 2 }
/**
 * Stands first among the default cards, so that a usable card is found only by passing over it.
 */
const onLeave = { ...card, id: 30, leave: true }
const coupon = { member_coupon_id: 51, name: '立减券', type: 1, discount: '20.00' } as MemberCoupon
const trial = { ...coupon, type: 4 }
/**
 * The two amounts differ, so the results show which one counts: `consumeAmount` works with the
 * 30.00.
 */
const consumeCard = { id: 71, consume_amount: '30.00', exemption_amount: '25.00' } as ConsumeCard
const welfare = { biz_id: 'provider', order_type: 1, cards: [consumeCard] } as const

/** By WeChat on an Android phone, for a class in a studio. */
const checkout = (some: Partial<Checkout> = {}): Checkout => ({
  plan,
  cards: [onLeave, card],
  balance: '100.00',
  isIos: false,
  isStudio: true,
  payType: 'wechat',
  card,
  isPaywelfare: false,
  amount: 1,
  ...some,
})
const planWith = (some: Partial<CoursePlan>) => ({ plan: { ...plan, ...some } })
const byCard = { payType: 'card' } as const
const byBalance = { payType: 'balance' } as const
/**
 * The pay type stays 'wechat': a welfare card is used within that way of paying, not as a type of
 * its own.
 */
const byWelfare = { isPaywelfare: true, welfare: { ...welfare, cards: [consumeCard] }, consumeCard }
const iosOnline = { isIos: true, isStudio: false }
/**
 * Without a price neither balance nor WeChat can pay, which leaves course cards.
 */
const cardOnly = planWith({ price: '0.00' })

describe('what the server is asked', () => {
  const privileges = [{ id: 51, name: '立减券', amount: '20.00' }]

  test.each([
    ['a card', byCard, { payment: { channel: 10, member_course_card_id: 31 } }],
    [
      'a card never takes a coupon',
      { ...byCard, coupon },
      { payment: { channel: 10, member_course_card_id: 31 } },
    ],
    ['the balance with a coupon', { ...byBalance, coupon }, { payment: { channel: 20 }, privileges }],
    ['WeChat for two', { amount: 2 }, { payment: { channel: 30 }, amount: 2 }],
    [
      'a welfare card',
      byWelfare,
      { payment: { channel: 'card', biz_id: 'provider', card_id: 71 }, order_type: 1 },
    ],
  ] as const)('%s', (_, choice, expected) => {
    // `expected` is spread last, so the row for two people replaces the amount of 1.
    const body = { hall_id: 1, course_plan_id: 7, amount: 1, ...expected }
    // `toEqual` fails on an extra key with a value, so the row with card and coupon also proves
    // that no `privileges` are sent.
    expect(priceRequest(checkout(choice as Partial<Checkout>))).toEqual(body)
    expect(bookingRequest(checkout(choice as Partial<Checkout>), { remark: '左膝有旧伤' })).toMatchObject({
      ...body,
      org_id: 9,
      from: 'app',
      remark: '左膝有旧伤',
    })
  })

  // A chosen card that is gone gives no request at all. Falling through to another channel would
  // charge the member in a way that was not chosen.
  test.each([
    ['before anything is chosen', { payType: undefined }],
    ['when the card is gone, instead of charging WeChat', { ...byCard, cards: [], card: undefined }],
    ['when money buys no place', cardOnly],
  ])('nothing %s', (_, choice) => {
    expect(priceRequest(checkout(choice))).toBeUndefined()
  })
})

// With 14 of 16 taken, 2 are left, and the smaller of 2 and the card's 5 counts. A full class with
// a queue would have 0 left, but there the free places are not counted, so the card's 5 or the 3
// for money remain.
test.each([
  ['the card says how many', byCard, 5],
  ['no more than are free', { ...byCard, ...planWith({ has_order: 14 }) }, 2],
  ['queues have no end', { ...byCard, ...planWith({ current_status: 2, has_order: 16 }) }, 5],
  ['money buys three', {}, 3],
  ['money buys what is left', planWith({ has_order: 14 }), 2],
  ['a queue takes three', planWith({ current_status: 2, has_order: 16 }), 3],
  ['a trial is for one', { ...byBalance, coupon: trial }, 1],
  ['a welfare place is for one', { welfare: { ...byWelfare.welfare, order_type: 2 as const } }, 1],
  ['an online class is for one', { ...byCard, isStudio: false }, 1],
])('places: %s', (_, choice, most) => {
  expect(placeLimit(checkout(choice))).toBe(most)
})

// The last two columns are the price shown and whether paying is possible. They are separate: a
// full class still shows 88.00 but can't be paid, while a welfare card lifts the bar on WeChat for
// an online class on an iPhone.
test.each([
  ['WeChat', {}, 68, '68', true],
  ['WeChat without a total', {}, '', '0.00', true],
  ['balance', byBalance, '68.00', '68.00', true],
  ['a card that counts', byCard, 2, '2次', true],
  ['a card that runs for a time', { ...byCard, card: timeCard }, 1, '0.00', true],
  ['WeChat on an iPhone, online', iosOnline, '49.00', '0', false],
  ['a welfare card on an iPhone, online', { ...iosOnline, ...byWelfare }, '19.00', '19.00', true],
  ['a class that is full', planWith({ current_status: -2 }), '88.00', '88.00', false],
])('%s: shows the price and lets pay', (_, choice, actual_total, shown, open) => {
  const state = checkout(choice)
  expect([getPrice(state, { actual_total }), canPay(state, { actual_total })]).toEqual([shown, open])
  // Until a price has been worked out, every row shows '0' and can't pay, whatever was chosen.
  expect([getPrice(state), canPay(state)]).toEqual(['0', false])
})

test('what is offered depends on phone, class and purse', () => {
  const offered = (some: Partial<Checkout>) => payTypes(checkout(some)).join()
  expect(offered({})).toBe('card,balance,wechat')
  expect(offered(cardOnly)).toBe('card')
  // One cent short of 88.00 takes the balance off an iPhone's list; exactly 88.00 keeps it there.
  // A coupon keeps it there even with nothing on the balance.
  expect(offered({ isIos: true, balance: '87.99' })).toBe('card,wechat')
  expect(offered({ ...iosOnline, balance: '88.00' })).toBe('card,balance')
  expect(offered({ ...iosOnline, balance: 0, coupon })).toBe('card,balance')
})

test('cards on leave pay nothing', () => {
  const resting = { cards: [onLeave], card: undefined }
  expect([chooseDefaultPayment([onLeave, card]), chooseDefaultPayment([onLeave])]).toEqual(['card', 'wechat'])
  expect([canUseCard(checkout()), canUseCard(checkout(resting)), canUseCard(checkout({ coupon }))]).toEqual([
    true,
    false,
    false,
  ])
  // The class has a price and a usable card is there, but nothing counts as able to pay while the
  // cards are awaited.
  expect(hasPay(checkout({ awaitsCards: true }))).toBe(false)
  // With the one card on leave, money can still pay for a class that has a price; at 0.00 nothing
  // is left.
  expect([hasPay(checkout(resting)), hasPay(checkout({ ...resting, ...cardOnly }))]).toEqual([true, false])
})

// The amount is 2 throughout unless a row changes it, yet the 100 is not doubled: the coupon shows
// its own worth. A rate of 0.85 reads as 8.5折, and a trial shows the plan's `balance_price` of
// 80.00, not its own discount of 20.00.
test('a coupon shows its own sum or rate, a trial the price that it stands for', () => {
  const off = (some: Partial<Checkout>) => couponOff(checkout({ amount: 2, ...some }))
  expect(off({ coupon: { ...coupon, discount: 100 } })).toBe('-￥100')
  expect(off({ coupon: { ...coupon, type: 5, discount: 0.85 } })).toBe('8.5折')
  expect(off({ coupon: trial, amount: 1, ...planWith({ balance_price: '80.00' }) })).toBe('-￥80.00')
})

test('a welfare card takes its part of every place, and nothing while it isn’t to pay', () => {
  // 30.00 for each of two places makes 60.00.
  expect(consumeAmount(checkout({ ...byWelfare, amount: 2 }))).toBe('60.00')
  expect(consumeAmount(checkout({ ...byWelfare, isPaywelfare: false }))).toBe('0')
  // With order type 2 the sum is that of one place, 30.00, even though the card isn't ticked.
  const place = { ...byWelfare, isPaywelfare: false, welfare: { biz_id: '1', order_type: 2 as const } }
  expect(consumeAmount(checkout(place))).toBe('30.00')
})

test('only WeChat has something to bring, and only when something is owed', () => {
  expect(owesMoney(checkout(), { actual_total: '68.00' })).toBe(true)
  expect(owesMoney(checkout(), { actual_total: '0.00' })).toBe(false)
  // The total of 1 is one use of the card, not money, so nothing is owed.
  expect(owesMoney(checkout(byCard), { actual_total: 1 })).toBe(false)
})

// Only status 2, the queue, leaves the booking's result page. Its unpaid row goes to the list of
// orders, where `mode=1` comes from the class being in a studio.
test.each([
  [1, true, '/pages/course/create/index?id=5&hall_id=1'],
  [1, false, '/pages/course/create/index?id=5&hall_id=1&unpaid=1'],
  [2, true, '/pages/course/queue/index?id=5'],
  [2, false, '/pages/order/list/index?index=0&mode=1'],
])('status %s, paid %s leads to %s', (current_status, isPaid, address) => {
  expect(resultAddress(checkout(planWith({ current_status })), 5, isPaid)).toBe(address)
})
