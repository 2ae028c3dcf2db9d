import { computed, reactive, ref } from 'vue'
import { listOf } from '@/api/answers'
import type { MemberCoupon } from '@/api/records/coupons'
import { useAppStore } from '@/store'
import { useLatest } from '../asking/use-latest'

/**
 * The member's coupons for what a page sells, and the one that they have chosen. There are none for a fixed price, as
 * Apple's always are: a coupon would be spent for nothing.
 *
 *     const coupons = useCoupons(() => hallCourseApi.coupon({ use_limit: 7 }), () => phone.os === 'ios')
 *     onShow(() => void coupons.load())
 */
export function useCoupons(ask: () => Promise<MemberCoupon[]>, isPriceFixed: () => boolean) {
  const store = useAppStore()
  const held = useLatest(async () => (store.isLogin ? listOf(await ask()) : []))
  const list = computed(() => (isPriceFixed() ? [] : (held.value ?? [])))
  /** Kept by its id, so that the choice outlives a list that was loaded again. */
  const chosenId = ref<number>()
  const chosen = computed(() => list.value.find((coupon) => coupon.member_coupon_id === chosenId.value))
  return reactive({ list, chosenId, chosen, load: () => held.run() })
}
