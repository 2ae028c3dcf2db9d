import { couponSaving, type MemberCoupon } from '@/api/records/coupons'
import type { RechargeSpec } from '@/api/VideoMemberApi'
import { fromCents, toCents, twoDecimals } from '@/utils/money'

/** What a spec costs this member. Yuan, as they are shown. */
export interface RechargePrice {
  list: string
  toPay: string
  save_price: string
  coupon_privilege_price: string
}

/** The VIP's ratio comes first; the coupon then takes off what is left, down to nothing. */
export function rechargePrice(
  spec: Pick<RechargeSpec, 'price'>,
  vipRatio: number,
  coupon?: Pick<MemberCoupon, 'type' | 'discount'>,
): RechargePrice {
  const listed = toCents(spec.price) || 0
  const discount_price = Math.round(listed * vipRatio)
  const prices = vipRatio ? discount_price : listed
  const coupon_actual_price = prices - (coupon ? couponSaving(coupon, fromCents(prices)) : 0)
  const list = String(fromCents(listed))
  return {
    list,
    toPay: vipRatio || coupon ? twoDecimals(coupon_actual_price) : list,
    save_price: twoDecimals(listed - prices),
    coupon_privilege_price: twoDecimals(prices - coupon_actual_price),
  }
}
