import { useList, type CouponUseCode, type MemberCoupon } from '@/api/records/coupons'
import { couponIgnored } from '@/hooks/trade/apple-price'
import { phone, push, storage, toast } from '@/shell'

const detailPage = '/pages/users/coupons/coupondetail/index'

/** The wallet hands a coupon to its page through storage, prepared for display. */
export const handedCoupon = () => storage.get<MemberCoupon>('coupon_detail')

export const pageOfUse = (use: CouponUseCode) => useList[use]?.page

/** Where a coupon's button leads: to the one place where it is spent, else to its own page. Some uses have no page. */
export function spendingPage({ business_type, member_use_limit: uses, coupon_group }: MemberCoupon) {
  if (business_type === 1 && uses?.length === 1) return pageOfUse(uses[0]!)
  return business_type === 2 ? `/pages/course/index?mode=${coupon_group}` : detailPage
}

export function openCoupon(coupon: MemberCoupon) {
  storage.set('coupon_detail', coupon)
  return push(detailPage)
}

/** On an iPhone these sell through Apple, which takes no coupon. */
const digitalShops = /^\/pages\/(buyCard|users\/vip|shortvideo|video)\//

export async function openSpending(page: string | undefined) {
  if (!page) return
  await push(page)
  if (phone.os === 'ios' && digitalShops.test(page)) toast(couponIgnored, { ms: 4000 })
}

export function spendCoupon(coupon: MemberCoupon) {
  storage.set('coupon_detail', coupon)
  return openSpending(spendingPage(coupon))
}
