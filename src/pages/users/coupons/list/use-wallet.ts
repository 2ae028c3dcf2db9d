import { reactive, ref, watch } from 'vue'
import { saysNothing, listOf } from '@/api/answers'
import { hallCourseApi, type RedeemCoupon } from '@/api/HallCourseApi'
import { parseUses, prepareCouponsForDisplay, type MemberCoupon } from '@/api/records/coupons'
import { useBusy } from '@/hooks/asking/use-busy'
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

  const isTyping = ref(false)
  /** A code that was refused needn't be typed again, unless the member puts its dialog away. */
  const code = ref('')
  const [, once] = useBusy()

  async function redeem({ organization_id }: RedeemCoupon, redeem_code: string) {
    code.value = redeem_code
    const answer = await once(() => hallCourseApi.redeem({ type: 1, redeem_code }, organization_id))
    if (saysNothing(answer)) return
    tellRedeemed()
    await lists[tab.value]!.refresh()
  }

  function tellRedeemed() {
    toast('兑换成功')
    code.value = ''
  }

  /** A coupon that has come unheard is in the list now, and its code used up. */
  async function isStillDue() {
    const usable = lists[0]!
    const { items: before, answer } = usable
    await usable.refresh()
    const hasCome = answer !== undefined && usable.items.length > before.length
    if (hasCome) tellRedeemed()
    // The same rows, as the list couldn't be asked for, say nothing.
    return !hasCome && usable.items !== before
  }

  const openDialog = () => once(async () => void (isTyping.value = true), isStillDue)

  return reactive({ lists, tab, isTyping, code, openDialog, redeem })
}
