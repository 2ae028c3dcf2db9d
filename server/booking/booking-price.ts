import type { BookingPriceRequest } from '../../src/api/HallCourseApi.ts'
import { channels, type PriceCalculation } from '../../src/api/records/orders.ts'
import { refuse } from '../answers.ts'
import { balances } from '../trade/balances.ts'
import type { Studio } from '../core.ts'
import { coupons } from '../trade/coupons.ts'
import { courseCards } from '../trade/cards/course-cards.ts'
import type { Member } from '../account/data/members.ts'
import { yuan } from '../formats.ts'
import { payments } from '../trade/payments.ts'
import type { Means } from './means.ts'
import type { ScheduledClass } from './timetable.ts'
import { welfareCards } from '../trade/welfare-cards.ts'

/** What a booking costs, and what it is paid with. */
export interface Quote {
  places: number
  /** Cents before anything is taken off. */
  price: number
  /** Cents that a coupon takes off. */
  off: number
  means: Means[]
  isWelfare: boolean
}

export type Asked = Partial<BookingPriceRequest> & { verify_code?: string; apple_product_id?: string }

const mostPlaces = 3

/** The price of a place in a class, for every way to pay. */
export function bookingPrices(studio: Studio) {
  const cards = studio.use(courseCards)
  const accounts = studio.use(balances)
  const wallet = studio.use(coupons)
  const welfare = studio.use(welfareCards)
  const { applePriceOf } = studio.use(payments)

  function quote(member: Member, plan: ScheduledClass, asked: Asked): Quote {
    const { payment, privileges = [] } = asked
    const places = Number(asked.amount)
    if (!Number.isInteger(places) || places < 1) refuse(400, 'INVALID_AMOUNT', '请选择预约人数')
    const price = plan.course.price * places
    const plain = { places, price, off: 0, isWelfare: false }

    if (payment?.channel === channels.courseCard) {
      return { ...plain, means: [cards.payWith(member, payment.member_course_card_id, plan, places)] }
    }
    // The checkout has words of its own for somebody without a card.
    if (!price) refuse(422, 'CARD_ONLY', '该课程仅支持课程卡预约')
    if (places > mostPlaces) refuse(400, 'INVALID_AMOUNT', `每次最多预约${mostPlaces}人`)

    const means: Means[] = []
    let off = 0
    for (const { id } of privileges.slice(0, 1)) {
      const coupon = wallet.payWith(member, id, {
        use: plan.course.type === 4 ? 6 : 1,
        orgId: plan.hall.organization_id,
        hallId: plan.hall.id,
        price,
        single: plan.course.price,
        channel: payment?.channel,
      })
      means.push(coupon.means)
      off = coupon.off
    }

    if (payment?.channel === channels.welfareCard) {
      const card = welfare.payWith(member, plan, places, { ...payment, ...asked })
      const { price, isWelfare } = card
      const rest = price - card.means.amount
      return { ...plain, price, means: rest ? [card.means, byWechat(rest)] : [card.means], isWelfare }
    }
    if (payment?.channel === channels.balance) {
      means.push(accounts.payWith(member, plan.hall.organization_id, price - off))
      return { ...plain, off, means }
    }
    if (payment?.channel === channels.wechat)
      return { ...plain, off, means: [...means, byWechat(price - off)] }
    if (payment?.channel === channels.apple && plan.meeting && plan.online) {
      // An order names its product. Apple takes the price of that, however long the class is.
      const taken = applePriceOf(asked.apple_product_id) || price
      return { ...plain, price: taken, means: [{ ...byWechat(taken), channel: channels.apple }] }
    }
    refuse(400, 'INVALID_PAYMENT', '请选择支付方式')
  }

  return quote
}

/** The money goes from WeChat to the studio and back; there is nothing to keep here. */
const byWechat = (amount: number): Means => ({ channel: channels.wechat, amount, take() {}, giveBack() {} })

const amountBy = ({ means }: Quote, by: Means['channel']) =>
  means.find(({ channel }) => channel === by)?.amount ?? 0

/** Cents that WeChat or Apple has to bring before the booking counts. */
export const owedBy = (quote: Quote) => amountBy(quote, 30) + amountBy(quote, 60)

/** A course card is charged by uses, everything else in yuan. */
export const totalOf = (quote: Quote) =>
  quote.means.find(({ channel }) => channel === channels.courseCard)?.amount ??
  yuan(amountBy(quote, channels.balance) + owedBy(quote))

export function describeQuote(quote: Quote): PriceCalculation {
  const taken = quote.means.filter(({ channel }) => channel === channels.welfareCard)
  return {
    price: yuan(quote.price),
    actual_total: totalOf(quote),
    privilege_total: yuan(quote.off + amountBy(quote, channels.welfareCard)),
    privileges: taken.map(({ amount, name = '' }) => ({
      amount: yuan(amount),
      detail: { set_name: name, amount: yuan(amount) },
    })),
  }
}
