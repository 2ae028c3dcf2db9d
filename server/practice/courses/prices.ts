/*
 * Works out what an order costs and which means lower it. A running offer sets the price first;
 * otherwise it is the listed price, reduced either by a welfare card or by VIP and coupon.
 * `priceOf` changes nothing itself: the `means` it returns are checked and taken by the order, so
 * a price can be asked for without using up card or coupon.
 */
import { channels } from '../../../src/api/records/orders.ts'
import type { CourseConsumeCard, CourseOrderRequest } from '../../../src/api/ShortVideoApi.ts'
import type { Member } from '../../account/data/members.ts'
import { refuse } from '../../answers.ts'
import type { Means } from '../../booking/means.ts'
import type { Studio } from '../../core.ts'
import { yuan } from '../../formats.ts'
import { coupons } from '../../trade/coupons.ts'
import { consumeRatio, provider, type WelfareCard } from '../../trade/data/welfare-cards.ts'
import { welfareCards } from '../../trade/welfare-cards.ts'
import { catalogue, type Course } from './catalogue.ts'
import { offers } from './offers.ts'
import { rights } from './rights.ts'

/**
 * Taken off the listed price before a coupon: 9900 cents become 7920, and a coupon of 1000 leaves
 * 6920.
 */
const vipRatio = 0.8

/** In cents. */
interface Price {
  /**
   * After the VIP reduction, if there is one.
   */
  price: number
  /** What is left of it after coupon or welfare card, which are the `means`. */
  toPay: number
  /**
   * Missing if neither coupon nor card is used; the order then has nothing to check or take.
   */
  means?: Pick<Means, 'check' | 'take'>
  days?: number
}

/**
 * A card pays at most a fixed ratio of the price, and no more than it holds. With a ratio of 0.5,
 * a price of 10000 and a balance of 3000, the share is 3000.
 */
const shareOf = (card: WelfareCard, price: number) => Math.min(card.balance, Math.round(price * consumeRatio))

/** What a course costs a member. The prices that an order names itself are never believed. */
export function coursePrices({ get, use }: Studio) {
  const courses = use(catalogue)
  const { running } = use(offers)
  const { isVip } = use(rights)
  const { payWith } = use(coupons)
  const { cardsOf, checkCode } = use(welfareCards)

  get('shortvideo/member/card/index', ({ member, query }) => {
    const { price = 0 } = courses.find(query.course_id)
    // Any other `biz_id` gets an empty list rather than a refusal.
    const usable = query.biz_id === provider.biz_id ? cardsOf(member) : []
    const describe = (card: WelfareCard): CourseConsumeCard => ({
      id: card.id,
      provider_id: provider.id,
      set_name: card.name,
      original_id: card.number,
      balance: yuan(card.balance),
      consume_ratio: consumeRatio * 100,
      consume_amount: yuan(shareOf(card, price)),
      exemption_amount: card.codeFrom && yuan(card.codeFrom),
      need_pay_amount: yuan(price - shareOf(card, price)),
    })
    return { cards: usable.map(describe) }
  })

  function byCard(member: Member, price: number, cardId: unknown, code?: string) {
    const card =
      cardsOf(member).find(({ id }) => id === Number(cardId)) ?? refuse(400, 'CARD_NOT_FOUND', '耗卡不存在')
    // Worked out once, so that what the order saves and what `take` deducts are the same amount.
    // It also decides about the code, which is asked for only if the card has a `codeFrom` and the
    // share reaches it.
    const share = shareOf(card, price)
    const means = {
      check: () => void (card.codeFrom && share >= card.codeFrom && checkCode(member, code)),
      take: () => void (card.balance -= share),
    }
    return { price, toPay: price - share, means }
  }

  function byCoupon(
    member: Member,
    price: number,
    { member_coupon_id, payment }: Partial<CourseOrderRequest>,
  ) {
    if (!member_coupon_id) return { price, toPay: price }
    const { off, means } = payWith(member, member_coupon_id, {
      use: 9,
      price,
      single: price,
      channel: payment?.channel,
    })
    return { price, toPay: price - off, means }
  }

  function priceOf(member: Member, course: Course, order: Partial<CourseOrderRequest>): Price {
    const { discount_single_id, payment } = order
    // An offer replaces the listed price and its days. It returns before the card and VIP
    // branches, so only a coupon lowers it further.
    if (discount_single_id) {
      const { price, days } = running(course, discount_single_id)
      return { ...byCoupon(member, price, order), days }
    }
    // The default runs only if the price is undefined, so a course without a price is refused
    // while one priced at 0 goes on.
    const { days, price: listed = refuse(400, 'NOT_ON_SALE', '该课程无需购买') } = course
    if (payment?.channel === channels.welfareCard)
      return { ...byCard(member, listed, payment.card_id, order.verify_code), days }

    // Payment by welfare card has returned by now, on the full listed price, so VIP and card never
    // add up.
    const price = isVip(member) ? Math.round(listed * vipRatio) : listed
    return { ...byCoupon(member, price, order), days }
  }

  return { priceOf }
}
