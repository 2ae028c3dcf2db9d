/*
 * Gives useCoupons the recharge's question and loads the list at every show of the page, so it
 * follows changes made elsewhere.
 */
import { hallCourseApi } from '@/api/HallCourseApi'
import { useCoupons } from '@/hooks/trade/use-coupons'
import { onShow, phone } from '@/shell'

/** The coupons that pay for a recharge. */
export function useRechargeCoupons() {
  const coupons = useCoupons(
    () => hallCourseApi.coupon({ use_limit: 10 }),
    () => phone.os === 'ios',
  )
  onShow(() => void coupons.load())
  return coupons
}
