import type { CouponUseCode, MemberCoupon } from '@/api/records/coupons'
import type { BookingPriceRequest, BookingRequest } from '@/api/HallCourseApi'
import type { CoursePlan, UsableCard } from '@/api/records/classes'
import {
  channels,
  type ConsumeCard,
  type ConsumeCardList,
  type OrderPayment,
  type PriceCalculation,
} from '@/api/records/orders'
import type { Amount } from '@/api/types'
import { appConfig } from '@/config/app'
import { inTenths, toCents, twoDecimals } from '@/utils/money'

export type PayType = 'card' | 'balance' | 'wechat'

/** Welfare cards of the provider `biz_id`. They pay a part, WeChat the rest. */
export type Welfare = ConsumeCardList & { biz_id: string }

/** What the member can pay with, and what has been chosen: price and booking follow from it alone. */
export interface Checkout {
  plan: CoursePlan
  cards: UsableCard[]
  /** Nothing can pay before the server has told the cards. */
  awaitsCards?: boolean
  /** None until the server has told it. */
  balance?: Amount
  welfare?: Welfare
  isIos: boolean
  /** A class in a studio, not an online one. */
  isStudio: boolean

  payType?: PayType
  card?: UsableCard
  coupon?: MemberCoupon
  consumeCard?: ConsumeCard
  isPaywelfare: boolean
  /** Places, the member's own included. */
  amount: number
}

const hasPrice = ({ plan }: Checkout) => toCents(plan.price) > 0
const isQueue = ({ plan }: Checkout) => plan.current_status === 2
/** On an iPhone an app may not take money for what is used inside it. */
const isBarred = ({ isIos, isStudio }: Checkout) => isIos && !isStudio

export const firstUsable = (cards: UsableCard[]) => cards.find(({ leave }) => !leave)

/** Whether anything at all can pay for the class. */
export const hasPay = (checkout: Checkout) =>
  !checkout.awaitsCards && (hasPrice(checkout) || firstUsable(checkout.cards) !== undefined)

export const chooseDefaultPayment = (cards: UsableCard[]): PayType => (firstUsable(cards) ? 'card' : 'wechat')

/** The ways that are offered, in their order. */
export function payTypes(checkout: Checkout): PayType[] {
  const { plan, coupon, balance, isIos } = checkout
  if (!hasPrice(checkout)) return ['card']
  const isEnough = toCents(balance) >= toCents(plan.price)
  return [
    'card',
    ...(!isIos || coupon || isEnough ? (['balance'] as const) : []),
    ...(isBarred(checkout) ? [] : (['wechat'] as const)),
  ]
}

/** A course card and a coupon exclude each other. */
export const canUseCard = ({ cards, coupon }: Checkout) => !coupon && firstUsable(cards) !== undefined

/** Most places that can be booked together. */
export function placeLimit(checkout: Checkout): number {
  const { plan, payType, card, coupon, welfare, isStudio } = checkout
  if (!isStudio || coupon?.type === 4 || welfare?.order_type === 2) return 1
  if (!payType || !hasPay(checkout)) return 1
  const left = isQueue(checkout) ? Infinity : plan.max_order - plan.has_order
  return Math.max(1, Math.min(left, payType === 'card' ? (card?.max_companion ?? 1) : 3))
}

/** Nothing while nothing that was chosen can pay. */
function payment(checkout: Checkout): OrderPayment | undefined {
  const { payType, card, isPaywelfare, welfare, consumeCard } = checkout
  if (payType === 'card') return card && { channel: channels.courseCard, member_course_card_id: card.id }
  if (!payType || !hasPrice(checkout)) return undefined
  if (payType === 'balance') return { channel: channels.balance }
  return isPaywelfare && welfare && consumeCard
    ? { channel: channels.welfareCard, biz_id: welfare.biz_id, card_id: consumeCard.id }
    : { channel: channels.wechat }
}

export function priceRequest(checkout: Checkout): BookingPriceRequest | undefined {
  const { plan, amount, payType, coupon, welfare } = checkout
  const means = payment(checkout)
  if (!means) return undefined
  return {
    hall_id: plan.hall_id,
    course_plan_id: plan.id,
    amount,
    payment: means,
    ...(means.channel === channels.welfareCard && { order_type: welfare?.order_type }),
    ...(coupon &&
      payType !== 'card' && {
        privileges: [{ id: coupon.member_coupon_id, name: coupon.name, amount: coupon.discount }],
      }),
  }
}

/** Asks for exactly what the price was worked out for. */
export function bookingRequest(
  checkout: Checkout,
  more: { remark?: string; verify_code?: string; partner_id?: string },
): BookingRequest {
  return {
    ...priceRequest(checkout)!,
    org_id: checkout.plan.organization_id,
    from: 'app',
    extra: { app_id: appConfig.wxAppId },
    ...(more.remark && { remark: more.remark }),
    ...(more.partner_id && { partner_id: more.partner_id }),
    ...(more.verify_code && { verify_code: more.verify_code }),
  }
}

/** What the chosen coupon is worth, as far as it says so. */
export function couponOff({ plan, coupon }: Checkout): string {
  if (coupon?.type === 5) return `${inTenths(coupon.discount)}折`
  if (coupon?.type === 4) return `-￥${plan.balance_price ?? 0}`
  return coupon?.type === 1 ? `-￥${coupon.discount}` : ''
}

/** Yuan that the chosen welfare card pays of the places: nothing while it isn't to pay. */
export function consumeAmount({ isPaywelfare, welfare, consumeCard, amount }: Checkout) {
  // A welfare place has its price whether the card is ticked or not.
  const places = welfare?.order_type === 2 ? 1 : isPaywelfare && amount
  return places && consumeCard ? twoDecimals(toCents(consumeCard.consume_amount) * places) : '0'
}

export const showConsumeCard = ({ welfare }: Checkout, price?: PriceCalculation) =>
  Boolean(welfare?.cards?.length) &&
  ([1, 2].includes(welfare?.order_type ?? 0) || welfare?.error === 'consume_limited') &&
  toCents(price?.price) > 0

/** The iPhone app sells no balance: when it isn't enough, a picture shows how to top it up. */
export const needsPayGuide = ({ isIos, coupon, balance }: Checkout, price?: PriceCalculation) =>
  isIos && coupon !== undefined && toCents(balance) < toCents(price?.actual_total)

/** Money can't pay here: it was only chosen because nothing else can either. */
const isRefused = (checkout: Checkout) =>
  checkout.payType === 'wechat' && isBarred(checkout) && !checkout.isPaywelfare

/** What the booking costs, in yuan or in uses of a course card. */
export function getPrice(checkout: Checkout, price?: PriceCalculation): string {
  if (!price || isRefused(checkout)) return '0'
  const total = String(price.actual_total ?? '')
  if (checkout.payType === 'card') return checkout.card?.type === 2 ? '0.00' : `${total || 0}次`
  return total || (checkout.payType === 'wechat' ? '0.00' : '0')
}

export const canPay = (checkout: Checkout, price?: PriceCalculation) =>
  price !== undefined &&
  [1, 2].includes(checkout.plan.current_status) &&
  hasPay(checkout) &&
  !isRefused(checkout)

/** Something still has to be paid by WeChat before the booking counts. */
export const owesMoney = ({ payType }: Checkout, price?: PriceCalculation) =>
  payType === 'wechat' && toCents(price?.actual_total) !== 0

/** What a coupon has to be good for, to pay for a kind of class. */
export const couponUse = ({ course_type }: CoursePlan): CouponUseCode | null =>
  (({ 1: 1, 4: 6 }) as const)[course_type] ?? null

/** Where the member learns what became of the booking. An unpaid waiting place stands only among all bookings. */
export function resultAddress({ plan, isStudio }: Checkout, id: number, isPaid: boolean): string {
  if (plan.current_status !== 2) {
    return `/pages/course/create/index?id=${id}&hall_id=${plan.hall_id}${isPaid ? '' : '&unpaid=1'}`
  }
  const mode = isStudio ? 1 : 2
  return isPaid ? `/pages/course/queue/index?id=${id}` : `/pages/order/list/index?index=0&mode=${mode}`
}
