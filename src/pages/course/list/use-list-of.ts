import { computed, watch, type ComputedRef } from 'vue'
import type { PagedList, PageQuery } from '@/api/types'
import { seenPart } from '@/hooks/asking/seen-part'
import { usePagedList, type GrowingList } from '@/hooks/asking/use-paged-list'
import { onReshow } from '@/shell'

/**
 * The rows for whatever is chosen: a studio, a day, a level. Each choice keeps its list, so that a day seen before
 * is there at once when the member turns back to it, and is then brought up to date.
 */
export function useListOf<Choice extends object, Row>(
  choice: () => Choice | undefined,
  ask: (question: Choice & PageQuery) => Promise<PagedList<Row>>,
): ComputedRef<GrowingList<Row> | undefined> {
  const lists = new Map<string, GrowingList<Row>>()

  function open(chosen: Choice) {
    const list: GrowingList<Row> = usePagedList((page) => ask({ ...chosen, ...seenPart(list, page) }))
    return list
  }

  const current = computed(() => {
    const chosen = choice()
    if (!chosen) return
    const key = JSON.stringify(chosen)
    const list = lists.get(key) ?? open(chosen)
    lists.set(key, list)
    return list
  })
  watch(current, (list) => list?.refresh(), { immediate: true })
  onReshow(() => void current.value?.refresh())
  return current
}
