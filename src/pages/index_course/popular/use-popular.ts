import { ref, watch } from 'vue'
import { hasNextPage, listOf } from '@/api/answers'
import { useLatest } from '@/hooks/asking/use-latest'
import { popularTabList, type Ranking } from '@/hooks/courses/rankings'
import { usePage } from '@/shell'

function useTab(ranking: Ranking) {
  let hasMore = true
  const dataList = useLatest(async () => {
    const answer = await ranking.ask({ page: 1, size: 20 })
    hasMore = hasNextPage(answer ?? {})
    return listOf(answer)
  })
  /** A ranking that came whole isn't asked for again, unless it is pulled down. */
  const visit = () => hasMore && dataList.run()
  return { ranking, dataList, visit }
}

/** The first twenty of each ranking. */
export function usePopular() {
  const tabs = popularTabList.map(useTab)
  const wanted = Number(usePage().query.index)
  const tabIndex = ref(tabs[wanted] ? wanted : 0)
  watch(tabIndex, (index) => tabs[index]!.visit(), { immediate: true })
  return { tabs, tabIndex }
}
