import { computed, reactive, ref, watch } from 'vue'
import { listOf } from '@/api/answers'
import { hallCourseApi } from '@/api/HallCourseApi'
import { privateCourseApi } from '@/api/PrivateCourseApi'
import { useLatest } from '@/hooks/asking/use-latest'
import { onReshow, reopen, usePage } from '@/shell'
import { formatTime } from '@/utils/time'
import { useListOf } from './use-list-of'

/** The chosen day. A page that is opened anew, such as after a lost connection, still shows it. */
function useDay() {
  const { query } = usePage()
  const today = formatTime(Date.now())
  const day = ref(query.date && query.date > today ? query.date : today)
  watch(day, (date) => (query.date = date))
  // Left open overnight, the page would call yesterday today.
  onReshow(() => void (today !== formatTime(Date.now()) && reopen()))
  return day
}

/** The classes of a studio on the chosen day, of one level or all. */
export function useClasses(hallId: () => string | undefined) {
  const day = useDay()
  const wanted = ref<number>()

  const levels = useLatest(async (id: string) => ({
    hallId: id,
    rows: await hallCourseApi.getLevel(id, 1).then(listOf, () => []),
  }))
  watch(hallId, (id) => id && levels.run(id), { immediate: true })

  /** Unknown while another studio's are on their way. */
  const ownLevels = computed(() => (levels.value?.hallId === hallId() ? levels.value?.rows : undefined))
  const level = computed(() => ownLevels.value?.find(({ id }) => id === wanted.value)?.id)
  // A level that the new studio doesn't have is forgotten with the old studio.
  watch(ownLevels, (own) => own && (wanted.value = level.value))

  const list = useListOf(
    () => {
      const hall_id = hallId()
      const isSure = wanted.value === undefined || ownLevels.value
      return hall_id && isSure
        ? { hall_id: Number(hall_id), date: day.value, course_level_id: level.value }
        : undefined
    },
    (question) => hallCourseApi.getList(question),
  )
  return reactive({
    day,
    /** Undefined as long as nobody knows whether there are any. */
    levels: computed(() => levels.value?.rows),
    level: computed({ get: () => level.value, set: (id) => (wanted.value = id) }),
    list,
  })
}

/** The coaches who give private classes at a studio on the chosen day. */
export function usePrivateCoaches(hallId: () => string | undefined) {
  const day = ref(formatTime(Date.now()))
  const list = useListOf(
    () => {
      const hall_id = hallId()
      return hall_id ? { hall_id, date: day.value } : undefined
    },
    (question) => privateCourseApi.getprivCoachList(question),
  )
  return reactive({ day, list })
}
