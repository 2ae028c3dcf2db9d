import { computed, reactive, ref } from 'vue'
import { homeApi } from '@/api/HomeApi'
import type { ConsumeCardList } from '@/api/records/orders'
import type { Id } from '@/api/types'
import { useLatest } from '../../asking/use-latest'

type AskCards = (bizId: string) => Promise<ConsumeCardList>

/** The member's welfare cards for a course card, and which of them are to pay. A failure counts as having none. */
export function useWelfareCards(knownBizId?: string) {
  const offer = useLatest(async (org_id: Id, askCards: AskCards) => {
    const provider = knownBizId ? { biz_id: knownBizId } : await homeApi.getCardProvider({ org_id })
    if (!provider.biz_id) return undefined
    const { error, cards, consume_ratio } = await askCards(provider.biz_id)
    const offered = error ? [] : (cards ?? [])
    const isInvited = Boolean(provider.authorizable) && !error && !offered.length
    return { bizId: provider.biz_id, offered, ratio: consume_ratio, isInvited }
  })
  const chosenIds = ref<number[]>([])
  const offered = computed(() => offer.value?.offered ?? [])

  return reactive({
    load: offer.run,
    isChecked: computed(() => offer.answered || offer.failed),
    bizId: computed(() => offer.value?.bizId ?? ''),
    ratio: computed(() => offer.value?.ratio),
    /** The member has no card yet, but may join the provider's activity. */
    isInvited: computed(() => Boolean(offer.value?.isInvited)),
    offered,
    chosen: computed(() => chosenIds.value.flatMap((id) => offered.value.filter((card) => card.id === id))),
    choose: (ids: number[]) => void (chosenIds.value = ids),
  })
}

export type WelfareCards = ReturnType<typeof useWelfareCards>
