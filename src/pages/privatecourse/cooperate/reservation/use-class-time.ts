import { computed, nextTick, reactive, ref, watch } from 'vue'
import type { PrivateCourseQuery } from '@/api/PrivateCourseApi'
import { classModes } from '@/api/records/coaching'
import { buildDateStrip, longWeekdays } from '@/utils/time'
import { mergeUnavailableSlots } from '../../times/time-slots'
import { useTimeSlots } from '../../times/use-time-slots'

/** The length, the day and the start of a class that is being reserved. */
export function useClassTime(course: Omit<PrivateCourseQuery, 'date'>) {
  const isOnline = course.class_mode === classModes.online
  const days = buildDateStrip(9, '今天', longWeekdays)
  // A coach who has to travel isn't expected today.
  const date = ref(days[isOnline ? 0 : 1]!.num)
  /** How many times the standard length. */
  const rate = ref<number>()
  /** "2030-01-31 09:00". It outlives a look at another day. */
  const start = ref('')

  const day = useTimeSlots()
  const loadTimeSlots = () => day.run({ ...course, date: date.value }, rate.value)
  watch(date, loadTimeSlots, { immediate: true })

  const freeSlots = computed(() => day.value?.slots.filter(({ disable }) => !disable) ?? [])

  function chooseDuration(chosen: number) {
    rate.value = chosen
    start.value = ''
    return loadTimeSlots()
  }

  /** After a refusal: a start that has gone meanwhile is no longer the chosen one. */
  async function renew() {
    if (start.value) date.value = start.value.slice(0, 10)
    // After the watcher of the day, so that this question is the latest.
    await nextTick()
    const isAnswered = await loadTimeSlots()
    if (isAnswered && !freeSlots.value.some(({ date_at }) => date_at === start.value)) start.value = ''
  }

  return reactive({
    days,
    date,
    rate,
    start,
    day,
    /** Online, what can't be booked is left out; in person it is shown, in ranges. */
    slots: computed(() => (isOnline ? freeSlots.value : mergeUnavailableSlots(day.value?.slots ?? []))),
    isEmpty: computed(() => isOnline && (Boolean(day.value?.isClosed) || !freeSlots.value.length)),
    loadTimeSlots,
    chooseDuration,
    renew,
  })
}

export type ClassTime = ReturnType<typeof useClassTime>
