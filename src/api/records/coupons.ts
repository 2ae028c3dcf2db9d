import { toCents, formatMoney } from '@/utils/money'
import type { CouponUseCode, MemberCoupon } from '../HallCourseApi'
import type { Amount } from '../types'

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

/** What a coupon is worth, to be set in large and small letters. A redeem code's coupon has no type: it is yuan. */
export function couponValue({ type = 1, discount }: { type?: number; discount: Amount }) {
  if (type === 4) return { text: '体验券' }
  // The server sends the share that is left to pay; people speak of tenths.
  if (type === 5) return { text: formatMoney(Number(discount) * 10), unit: '折' }
  const [text = '', cents] = formatMoney(discount).split('.')
  return { sign: '¥', text, unit: cents && `.${cents}` }
}

/** Cents that a coupon takes off a price, by its own terms; the server has the last word. */
export function couponSaving({ type, discount }: Pick<MemberCoupon, 'type' | 'discount'>, price: Amount) {
  const cents = toCents(price)
  if (type === 5) return cents - Math.round(cents * Number(discount))
  return Math.min(cents, type === 4 ? cents : toCents(discount))
}

/** Who issued it. */
export const couponIssuer = ({ business_type, organization_name }: MemberCoupon) =>
  ({ 1: '平台券', 2: organization_name, 3: '教培券' })[business_type]

export const couponValidity = ({
  effective_time,
  expiration_time,
  effective_days,
}: Pick<MemberCoupon, 'effective_time' | 'expiration_time' | 'effective_days'>) =>
  `有效期：${effective_time ? `${effective_time}-${expiration_time}` : `${effective_days ?? ''}天`}`
