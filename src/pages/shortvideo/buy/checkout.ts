import { couponSaving, type MemberCoupon } from '@/api/records/coupons'
import { channels, type OrderPayment } from '@/api/records/orders'
import type { CourseConsumeCard, CourseOrderRequest, ShortVideoDetail } from '@/api/ShortVideoApi'
import type { Amount } from '@/api/types'
import { appConfig } from '@/config/app'
import { needsCode } from '@/hooks/trade/consume-cards'
import type { Discount } from '@/store/user-info'
import { fromCents, toCents, twoDecimals } from '@/utils/money'
import { vipPrice } from '../course-rules'

/** What the member is about to buy, and with what. A welfare card excludes offer and coupon. */
export interface Checkout {
  course: Pick<ShortVideoDetail, 'id' | 'cash_price' | 'discount_single'>
  isIos: boolean
  vip?: Discount
  offerId?: string
  /** The card that pays, and its provider. */
  welfare?: { card: CourseConsumeCard; bizId: string }
  coupon?: Pick<MemberCoupon, 'member_coupon_id' | 'type' | 'discount'>
  partnerId?: string
}

export const isVip = ({ vip }: Checkout) => !!vip?.status

/** A welfare card pays its share of the full price. */
export const paysVipPrice = (checkout: Checkout) => isVip(checkout) && !checkout.welfare

const hasVipDiscount = (checkout: Checkout) => isVip(checkout) && !!checkout.vip?.discount_ratio

/**
 * Apple knows one price for each course, so an iPhone's VIP buys in the mini program. The only offer that counts on an
 * iPhone is a free one: it needs no Apple, and the mini program wouldn't know of it.
 */
export const buysElsewhere = (checkout: Checkout) =>
  checkout.isIos && hasVipDiscount(checkout) && !checkout.offerId

export const paysWithApple = ({ isIos, welfare }: Checkout) => isIos && !welfare

/** In cents, like the two below: the member's own price, before a coupon. */
export const ownPrice = (checkout: Checkout) =>
  vipPrice(checkout.course.cash_price, isVip(checkout) ? checkout.vip?.discount_ratio : 1)

/** Only an amount off and a rate can be worked out here; what another kind saves, the payment will tell. */
export function couponOff(checkout: Checkout): number {
  const { coupon } = checkout
  return coupon?.type === 1 || coupon?.type === 5 ? couponSaving(coupon, fromCents(ownPrice(checkout))) : 0
}

/** In yuan: as the server writes it, or with two decimals where it is worked out here. */
export function amountDue(checkout: Checkout): Amount | undefined {
  const { course, offerId, welfare, coupon } = checkout
  if (offerId) return course.discount_single?.price
  if (welfare) return welfare.card.need_pay_amount
  return coupon || isVip(checkout) ? twoDecimals(ownPrice(checkout) - couponOff(checkout)) : course.cash_price
}

export const toPay = (checkout: Checkout) => toCents(amountDue(checkout))

function paymentOf({ welfare, isIos }: Checkout): OrderPayment {
  if (welfare) return { channel: channels.welfareCard, biz_id: welfare.bizId, card_id: welfare.card.id }
  return { channel: isIos ? channels.apple : channels.wechat }
}

export function orderOf(checkout: Checkout, code: string): CourseOrderRequest {
  const { course, welfare, vip, partnerId, coupon, offerId } = checkout
  const vipTerms = { discount_price: fromCents(ownPrice(checkout)), discount_ratio: vip?.discount_ratio }
  return {
    course_id: course.id,
    from: 'app',
    extra: { app_id: appConfig.wxAppId },
    payment: paymentOf(checkout),
    ...(welfare && code && needsCode(welfare.card) && { verify_code: code }),
    ...(!welfare && hasVipDiscount(checkout) && vipTerms),
    partner_id: partnerId,
    member_coupon_id: coupon?.member_coupon_id,
    discount_single_id: offerId,
  }
}
