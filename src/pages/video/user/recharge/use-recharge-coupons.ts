import { computed, reactive, ref, watch } from 'vue'
import { listOf } from '@/api/answers'
import { hallCourseApi } from '@/api/HallCourseApi'
import { useLatest } from '@/hooks/asking/use-latest'
import { onShow } from '@/shell'
import { useAppStore } from '@/store'

/** The coupons that pay for a recharge. The chosen one is kept by its id, and dropped once it is no longer there. */
export function useRechargeCoupons() {
  const store = useAppStore()
  const usable = useLatest(() => hallCourseApi.coupon({ use_limit: 10 }))
  const list = computed(() => listOf(usable.value))
  const chosenId = ref<number>()
  const chosen = computed(() => list.value.find((coupon) => coupon.member_coupon_id === chosenId.value))

  const refresh = () => void (store.isLogin && usable.run())
  onShow(refresh)
  watch(list, () => (chosenId.value = chosen.value?.member_coupon_id))

  return reactive({ list, chosenId, chosen, refresh })
}
