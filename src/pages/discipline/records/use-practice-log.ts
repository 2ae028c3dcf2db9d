import { computed, reactive, ref, toRefs } from 'vue'
import { listOf } from '@/api/answers'
import { disciplineApi } from '@/api/DisciplineApi'
import { useLatest } from '@/hooks/asking/use-latest'
import { usePagedList } from '@/hooks/asking/use-paged-list'
import { groupRecordsByDay } from '../practice-records'

/** All that the member has practised, day by day, and the minutes of each type to filter it by. */
export function usePracticeLog() {
  const counts = useLatest(disciplineApi.getCount)
  const totals = computed(() => listOf(counts.value))
  /** The first is the total of all types. */
  const chosen = ref(0)

  const records = usePagedList(
    (before) => {
      const course_type = (chosen.value && totals.value[chosen.value]?.course_type) || undefined
      return disciplineApi.getRecords({ course_type, before })
    },
    { by: 'started_at', size: 20 },
  )

  /** The same list with days for its rows: a day that spans two answers is one. */
  const days = reactive({
    ...toRefs(records),
    items: computed(() => groupRecordsByDay(records.items).sort((a, b) => b.date.localeCompare(a.date))),
  })

  function choose(index: number) {
    chosen.value = index
    return records.replace()
  }

  return { counts, totals, chosen, days, choose }
}
