/*
 * Collects what the VIP page shows: the member's standing, the year on sale, the coupons and the
 * price. Standing, bundle and coupons are loaded afresh whenever the page shows. Choosing a coupon
 * yields `privileges`, which makes `question` complete, and the quote for it then replaces the
 * list price.
 */
import { channels } from '@/api/records/orders'
import { computed, reactive } from 'vue'
import { listOf } from '@/api/answers'
import { hallCourseApi } from '@/api/HallCourseApi'
import { memberApi, type VipPriceRequest } from '@/api/MemberApi'
import { afterLogin } from '@/hooks/account/after-login'
import { needLogin } from '@/hooks/account/need-login'
import { refreshRights } from '@/hooks/account/refresh-rights'
import { useLatest } from '@/hooks/asking/use-latest'
import { orderOrigin } from '@/hooks/trade/order-origin'
import { useCoupons } from '@/hooks/trade/use-coupons'
import { useQuote } from '@/hooks/trade/use-quote'
import { onShow, phone } from '@/shell'
import { useAppStore } from '@/store'
import { formatMoney } from '@/utils/money'
import { wholeDays } from '@/utils/time'

/** How the member's VIP stands, the year that is on sale, and its price with the chosen coupon. */
export function useVipOffer() {
  const store = useAppStore()
  const bundle = useLatest(async () => listOf(await memberApi.getViplist())[0])
  const detail = useLatest(refreshRights)
  const coupons = useCoupons(
    () => hallCourseApi.coupon({ use_limit: 7 }),
    () => phone.os === 'ios',
  )

  onShow(() => {
    needLogin({ once: true })
    void detail.run()
    void bundle.run()
    void coupons.load()
  })

  /** Since the last day of VIP; NaN while that is unknown. */
  const daysPast = computed(() => wholeDays(detail.value?.vip_effective_date ?? ''))
  // While the date is unknown, NaN fails this comparison and the date in the store is shown.
  const validUntil = computed(() => (daysPast.value > 0 ? undefined : store.userInfo.vip_effective_date))
  // The last day itself gives 0 and is still covered: with VIP until 9 March, the sale opens on 10
  // March.
  const isOnSale = computed(() => isNaN(daysPast.value) || daysPast.value > 0)

  const privileges = computed(() => coupons.chosen && { coupon: { id: coupons.chosen.member_coupon_id } })

  function question(): VipPriceRequest | undefined {
    // Without a chosen coupon there is nothing to ask the server, since the list price holds.
    if (!bundle.value || !privileges.value) return undefined
    const { id } = bundle.value
    return {
      ...orderOrigin(),
      id,
      payment: { channel: channels.wechat },
      privileges: privileges.value,
      platform: phone.os,
    }
  }
  const quote = useQuote(question, memberApi.vipcalculate, 'actual_total')
  afterLogin(() => quote.failed && quote.askAgain())

  /** Undefined while there is none to show, and so none to pay. */
  const price = computed(() => {
    const listPrice = phone.os === 'ios' ? bundle.value?.ios_price : bundle.value?.price
    // With a coupon chosen the list price is never used, even while the quote is on its way; `buy`
    // orders nothing until a price is there.
    return formatMoney(privileges.value ? quote.total : listPrice) || undefined
  })

  return reactive({ bundle, detail, validUntil, isOnSale, coupons, privileges, quote, price })
}

export type VipOffer = ReturnType<typeof useVipOffer>
