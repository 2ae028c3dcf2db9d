import { computed, nextTick, reactive, ref, watch } from 'vue'
import { listOf } from '@/api/answers'
import { hallCourseApi } from '@/api/HallCourseApi'
import { privateCourseApi } from '@/api/PrivateCourseApi'
import { useLatest } from '@/hooks/asking/use-latest'
import { usePagedList } from '@/hooks/asking/use-paged-list'
import { reopenNextDay } from '@/hooks/reopen-next-day'
import { onReshow, usePage } from '@/shell'
import { formatTime } from '@/utils/time'

/** The chosen day. A page that is opened anew, such as after a lost connection, still shows it. */
function useDay() {
  const { query } = usePage()
  const today = formatTime(Date.now())
  const day = ref(query.date && query.date > today ? query.date : today)
  watch(day, (date) => (query.date = date))
  reopenNextDay()
  return day
}

/** The classes of a studio on the chosen day, of one level or all. */
export function useClasses(hallId: () => string | undefined) {
  const day = useDay()
  const level = ref<number>()
  const levels = useLatest((id: string) => hallCourseApi.getLevel(id, 1).then(listOf, () => []))

  const list = usePagedList(async (page) => {
    const question = { hall_id: Number(hallId()), date: day.value, page, size: 10 }
    // A level that the new studio doesn't have is forgotten with the old studio.
    if (level.value !== undefined && !(await levels.needed()).some(({ id }) => id === level.value)) {
      level.value = undefined
    }
    return hallCourseApi.getList({ ...question, course_level_id: level.value })
  })
  const reload = () => void (hallId() && list.reload())

  watch(hallId, (id) => {
    if (id) void levels.run(id)
    reload()
  })
  watch(day, reload)
  onReshow(async () => {
    // The member may have come back with another studio, which is asked anew.
    await nextTick()
    if (hallId() && !list.busy) await list.refresh()
  })

  function chooseLevel(id?: number) {
    if (id === level.value) return
    level.value = id
    reload()
  }

  return reactive({
    day,
    /** Undefined as long as nobody knows whether there are any. */
    levels: computed(() => levels.value),
    level: computed({ get: () => level.value, set: chooseLevel }),
    list,
    reload,
  })
}

/** The coaches who give private classes at a studio on the chosen day. */
export function usePrivateCoaches(hallId: () => string | undefined) {
  const day = ref(formatTime(Date.now()))
  const list = usePagedList(() =>
    privateCourseApi.getprivCoachList({ hall_id: Number(hallId()), date: day.value }).then(listOf),
  )
  const reload = () => void (hallId() && list.reload())
  watch([hallId, day], reload)
  return reactive({ day, list, reload })
}
