import { computed, watch } from 'vue'
import { listOf } from '@/api/answers'
import { disciplineApi, type PracticeInfo } from '@/api/DisciplineApi'
import { memberApi } from '@/api/MemberApi'
import { useLatest } from '@/hooks/asking/use-latest'
import { onShow } from '@/shell'
import { useAppStore } from '@/store'
import { groupRecordsByDay } from './practice-records'

/** How much of a goal is done, from 0 to 100. Without a goal any practice fills it. */
export function percentOf(done: number, goal: number) {
  if (!goal) return done ? 100 : 0
  return Math.min(100, Number(((done / goal) * 100).toFixed(2)))
}

/** The member's figures and latest records, fresh at every show; a visitor has none. */
export function useDiscipline() {
  const store = useAppStore()
  const figures = useLatest(disciplineApi.getInfo)
  const latest = useLatest(async () =>
    groupRecordsByDay(listOf(await disciplineApi.getRecords({})).slice(0, 3)),
  )
  const year = useLatest(() => memberApi.getMemberYearData())

  onShow(() => {
    if (store.isLogin) for (const part of [figures, latest, year]) void part.run()
  })

  watch(
    () => store.isLogin,
    () => {
      figures.value = undefined
      latest.value = undefined
    },
  )

  return {
    info: computed((): PracticeInfo => (store.isLogin && figures.value) || {}),
    latest,
    offersYearReport: computed(() => store.isLogin && Boolean(year.value?.display)),
  }
}
