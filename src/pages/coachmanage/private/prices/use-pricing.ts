import { computed } from 'vue'
import { coachApi } from '@/api/CoachApi'
import type { Id } from '@/api/types'
import { useLatest } from '@/hooks/asking/use-latest'
import { pricingOf } from './prices'

/** The prices that the coach's class modes ask for; only the default one until the modes are known. */
export function usePricing(orgId: Id) {
  const modes = useLatest(coachApi.modesetting)
  void modes.run(orgId)
  return computed(() => pricingOf(modes.value?.setting))
}
