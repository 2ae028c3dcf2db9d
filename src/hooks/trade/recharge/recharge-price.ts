import { couponSaving, type MemberCoupon } from '@/api/records/coupons'
import type { RechargeSpec } from '@/api/VideoMemberApi'
import { fromCents, toCents } from '@/utils/money'

/** What a spec costs this member. Yuan, as they are shown. */
export interface RechargePrice {
  list: string
  toPay: string
  vipSaving: string
  couponSaving: string
}

const withCents = (cents: number) => fromCents(cents).toFixed(2)

/** The VIP's ratio comes first; the coupon then takes off what is left, down to nothing. */
export function rechargePrice(
  spec: Pick<RechargeSpec, 'price'>,
  vipRatio: number,
  coupon?: Pick<MemberCoupon, 'type' | 'discount'>,
): RechargePrice {
  const listed = toCents(spec.price) || 0
  const forVip = vipRatio ? Math.round(listed * vipRatio) : listed
  const off = coupon ? couponSaving(coupon, fromCents(forVip)) : 0
  const list = String(fromCents(listed))
  return {
    list,
    toPay: vipRatio || coupon ? withCents(forVip - off) : list,
    vipSaving: withCents(listed - forVip),
    couponSaving: withCents(off),
  }
}
