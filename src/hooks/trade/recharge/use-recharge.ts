/*
 * Loads the specs of two tabs, prices them with the member's VIP ratio and coupon, and starts the
 * purchase. A tab's specs are asked for when it is opened and kept once there are some. When the
 * member comes back from the login or the VIP page, the rights are refreshed first and the specs
 * after them. `start` passes on to `useRechargeOrder` only what has got through its own checks.
 */
import { computed, reactive, ref, watch } from 'vue'
import { listOf } from '@/api/answers'
import { courseCardApi } from '@/api/CourseCardApi'
import type { MemberCoupon } from '@/api/records/coupons'
import { videoMemberApi, type RechargeSpec, type RechargeType } from '@/api/VideoMemberApi'
import { onShow, phone, push, toast } from '@/shell'
import { useAppStore } from '@/store'
import { wholeDays } from '@/utils/time'
import { needLogin } from '../../account/need-login'
import { refreshRights } from '../../account/refresh-rights'
import { noteFailure } from '../../asking/failures'
import { useLatest } from '../../asking/use-latest'
import { openMiniProgram } from '../../outside/open-mini-program'
import { rechargePrice } from './recharge-price'
import { useRechargeOrder } from './use-recharge-order'

export const rechargeTitles = ['周期充值', '点数充值']
export const agreementLabel = 'video_member_agreement'

/** What one tab offers, and which of it is selected. */
function useOffers(type: RechargeType) {
  const specs = useLatest(async () => {
    const isIos = phone.os === 'ios'
    const all = listOf(await videoMemberApi.getRechargeSpecs({ sales_channel: isIos ? 5 : 4, type }))
    // On an iPhone a spec without an Apple product can't be bought, so it isn't offered; elsewhere
    // all of them stay.
    return all.filter((spec) => !isIos || spec.apple_product_id)
  })
  const index = ref(0)
  // `selected` is undefined until specs have come, or when the index lies past their end.
  return reactive({ type, specs, index, selected: computed(() => specs.value?.[index.value]) })
}
export type Offers = ReturnType<typeof useOffers>

/** A recharge centre: viewing days and points, priced for this member, and the way to buy them. */
export function useRecharge(options: { coupon?: () => MemberCoupon | undefined; onCredited: () => void }) {
  const store = useAppStore()
  const { buy, isBusy } = useRechargeOrder(options.onCredited)

  const tabs = [useOffers(1), useOffers(2)] as const
  const tab = ref(0)
  // A tab without specs is asked for again at every switch to it; `immediate` loads the first one
  // without a switch.
  watch(tab, (index) => tabs[index]!.specs.value?.length || tabs[index]!.specs.run(), { immediate: true })

  const agreement = useLatest(() => courseCardApi.getArticleDetail(agreementLabel))
  void agreement.run()

  /** Whole days since the VIP's date: it holds for 24 hours more. */
  const vipTime = computed(() => wholeDays(store.userInfo.vip_effective_date))
  // At a day count of 0 the VIP still holds; at 1 it is over.
  const isVip = computed(() => vipTime.value <= 0)
  const vipRatio = computed(() => {
    const discount = store.userInfo.video_recharge_spec_discount
    // 0 stands for "no VIP price" in `rechargePrice`, so a discount that is missing, switched off
    // or not a number leads to the full price.
    return discount?.status ? Number(discount.discount_ratio) || 0 : 0
  })
  const priceOf = (spec: RechargeSpec) => rechargePrice(spec, vipRatio.value, options.coupon?.())

  /** The member has left to log in or to become a VIP, and may come back with other prices. */
  let wasAway = false
  // Set only by a success, so a failed request is repeated at the next show.
  let isRegistered = false

  // `wasAway` is cleared only after the refresh: if that rejects, the next show tries again.
  // Offers of type 2 that were never asked for are left to the tab's own watcher.
  async function catchUpWithRights() {
    await refreshRights()
    wasAway = false
    for (const { type, specs } of tabs) if (type === 1 || specs.answered || specs.failed) void specs.run()
  }

  onShow(() => {
    if (!needLogin({ once: true })) {
      wasAway = true
      return
    }
    if (wasAway) catchUpWithRights().catch(noteFailure)
    if (!isRegistered) videoMemberApi.getMemberVideoInfo().then(() => (isRegistered = true), noteFailure)
  })

  function openVip() {
    wasAway = true
    return push('/pages/users/vip/index')
  }

  async function start({ selected: spec }: Offers) {
    // The App Store has one price for everybody.
    if (phone.os === 'ios' && vipRatio.value) return openMiniProgram('/pages/video/user/recharge/index')
    if (!needLogin()) return
    if (!spec) return toast('暂不支持充值')
    const couponId = options.coupon?.()?.member_coupon_id
    // `toPay` may be "0" or "0.00". As numbers both are 0, so a spec without a price counts as
    // free just like one that a coupon covers.
    await buy({ spec, couponId, isFree: Number(priceOf(spec).toPay) === 0 })
  }

  return reactive({
    tab,
    tabs,
    isVip,
    vipRatio,
    agreementTitle: computed(() => agreement.value?.title ?? ''),
    busy: computed(isBusy),
    priceOf,
    openVip,
    start,
  })
}

export type Recharge = ReturnType<typeof useRecharge>
