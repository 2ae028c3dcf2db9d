import { formatMoney, inTenths, toCents } from '@/utils/money'
import { parseJson } from '@/utils/text'
import type { Amount, Id } from '../types'

/** The one coupon that a purchase uses. */
export type CouponPrivilege = { coupon: { id: Id } }

/**
 * What a coupon may pay for: 1 group class, 2 private class, 3 course card, 4 training, 5 goods, 6 small class,
 * 7 VIP bundle, 8 card for online small classes, 9 system course, 10 video points.
 */
export type CouponUseCode = 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9 | 10

export interface MemberCoupon {
  member_coupon_id: number
  coupon_name: string
  /** The same name, for the booking pages. */
  name: string
  code: string
  /** 1 yuan off, 4 a free trial class, 5 the share of the price that is left to pay. */
  type: number
  discount: Amount
  effective_time?: string
  expiration_time?: string
  /** When there are no fixed dates. */
  effective_days?: number
  /** Issued by: 1 the platform, 2 an organisation, 3 the training business. */
  business_type: number
  organization_id: number
  organization_name: string
  /** 2 not used, 3 used. */
  used: number
  /** The mode of the class list where an organisation's coupon is spent. */
  coupon_group: Id
  use_limit?: CouponUseCode[]
  /** Those uses that are open to this member. */
  member_use_limit?: CouponUseCode[]
  member_coupon_status: string
  /** Plain text. */
  remark?: string
}

/** What coupons may pay for, and the page where they are spent; training and goods are sold elsewhere. */
export const useList: Record<CouponUseCode, { name: string; page?: string }> = {
  1: { name: '团课', page: '/pages/course/index?mode=2' },
  2: { name: '私教课', page: '/pages/privatecourse/coachlist?mode=2' },
  3: { name: '购卡', page: '/pages/buyCard/list/index?mode=2' },
  4: { name: '教培' },
  5: { name: '商品' },
  6: { name: '小班课', page: '/pages/course/index?mode=2' },
  7: { name: '会员套餐', page: '/pages/users/vip/index' },
  8: { name: '线上小班课购卡', page: '/pages/buyCard/list/index?mode=2' },
  9: { name: '系统课程', page: '/pages/shortvideo/index' },
  10: { name: '录播课充值', page: '/pages/video/user/recharge/index' },
}

type Shown = { type?: number; discount: Amount; remark?: string }

/**
 * Copies to be shown, and not to be reckoned with: the server sends a rate as the share that is left to pay, where
 * people speak of tenths. The rules stay plain text; some carry a sign in the place of their line ends.
 */
export const prepareCouponsForDisplay = <Coupon extends Shown>(coupons: Coupon[]): Coupon[] =>
  coupons.map((coupon) => ({
    ...coupon,
    discount: coupon.type === 5 ? inTenths(coupon.discount) : coupon.discount,
    remark: coupon.remark?.replace(/\r\n?|↵/g, '\n'),
  }))

/** A prepared coupon's worth, to be set in large and small letters. A redeem code's coupon has no type: it is yuan. */
export function couponValue({ type = 1, discount }: Shown) {
  if (type === 5) return { text: formatMoney(discount), unit: '折' }
  if (type !== 1) return { text: formatMoney(discount) }
  const [text = '', cents] = formatMoney(discount).split('.')
  return { sign: '¥', text, unit: cents && `.${cents}` }
}

/** Cents that a coupon takes off a price, by its own terms; the server has the last word. */
export function couponSaving({ type, discount }: Pick<MemberCoupon, 'type' | 'discount'>, price: Amount) {
  const cents = toCents(price)
  if (type === 5) return cents - Math.round(cents * Number(discount))
  return Math.min(cents, type === 4 ? cents : toCents(discount))
}

/** Uses that come as JSON text; none when it can't be read. */
export function parseUses(text: string | undefined): CouponUseCode[] {
  const uses = parseJson<CouponUseCode[]>(text, [])
  return Array.isArray(uses) ? uses : []
}

/** Who issued it. */
export const couponIssuer = ({ business_type, organization_name }: MemberCoupon) =>
  ({ 1: '平台券', 2: organization_name, 3: '教培券' })[business_type]

/** In the pieces between which its line may break. */
export function couponValidity(
  coupon: Pick<MemberCoupon, 'effective_time' | 'expiration_time' | 'effective_days'>,
) {
  const { effective_time: from, expiration_time: until, effective_days: days } = coupon
  return from ? [`有效期：${from}-`, until] : [`有效期：${days ?? ''}天`]
}
