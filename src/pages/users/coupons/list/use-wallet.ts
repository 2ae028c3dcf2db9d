import { reactive, ref, watch } from 'vue'
import { saysNothing, listOf } from '@/api/answers'
import { hallCourseApi, type RedeemCoupon } from '@/api/HallCourseApi'
import { parseUses, prepareCouponsForDisplay, type MemberCoupon } from '@/api/records/coupons'
import { usePagedList } from '@/hooks/asking/use-paged-list'
import { newCoupons } from '@/hooks/trade/new-coupons'
import { toast } from '@/shell'

export const tabs = [
  { title: '待使用', filter: { used: 2, unexpired: true }, empty: '暂无可用优惠券', end: '' },
  { title: '已使用', filter: { used: 3 }, empty: '暂无已使用优惠券', end: '仅展示最近一个月使用过的优惠券' },
  {
    title: '已过期',
    filter: { expired: true, used: 2 },
    empty: '暂无已过期优惠券',
    end: '仅展示最近一个月过期的优惠券',
  },
] as const

/** The member's coupons in their three states, and the codes that give new ones. */
export function useWallet() {
  const lists = tabs.map(({ filter }) =>
    usePagedList(async () => {
      const coupons = prepareCouponsForDisplay(listOf(await hallCourseApi.couponsList(filter)))
      return coupons.map((coupon): MemberCoupon => ({ ...coupon, use_limit: parseUses(coupon.use_limit) }))
    }),
  )

  const tab = ref(0)
  // A tab that is seen for the first time loads by itself; one that was empty, or failed, looks again.
  watch(tab, (index) => {
    const list = lists[index]!
    if ((list.answer || list.failed) && !list.items.length) void list.refresh()
  })

  newCoupons.onTold(lists[0]!.refresh)

  /** A code that was refused needn't be typed again, unless the member puts its dialog away. */
  const code = ref('')

  async function redeem({ organization_id }: RedeemCoupon, redeem_code: string) {
    code.value = redeem_code
    if (saysNothing(await hallCourseApi.redeem({ type: 1, redeem_code }, organization_id))) return
    toast('兑换成功')
    code.value = ''
    await lists[tab.value]!.refresh()
  }

  return reactive({ lists, tab, code, redeem })
}
