import { reactive, ref } from 'vue'
import { listOf } from '@/api/answers'
import { useLatest } from '@/hooks/asking/use-latest'
import { popularTabList } from '@/hooks/courses/rankings'

/** The five most played courses of each kind. */
export function useRanking() {
  const popularTabIndex = ref(0)
  // The courses stay with their ranking: until the next one answers, a tap still opens the right page.
  const shown = useLatest(async (index: number) => {
    const ranking = popularTabList[index] ?? popularTabList[0]
    return { ranking, courses: listOf(await ranking.ask({ page: 1, size: 5 })) }
  })
  const loadRanking = () => shown.run(popularTabIndex.value)

  function changeRanking(index: number) {
    if (index === popularTabIndex.value) return
    popularTabIndex.value = index
    void loadRanking()
  }

  return reactive({ popularTabIndex, shown, loadRanking, changeRanking })
}
