/*
 * Keeps a day, a length and a start, and hands them to the pay page. A new day or length drops the
 * chosen start and asks for the starts again, while the course detail is loaded once, for the
 * first day. Booking goes through in a fixed order: login, a day that isn't closed, a chosen
 * start.
 */
import { computed, ref, watch } from 'vue'
import { needLogin } from '@/hooks/account/need-login'
import { useLatest } from '@/hooks/asking/use-latest'
import { push, toast, usePage } from '@/shell'
import { buildDateStrip, formatTime, weekdays } from '@/utils/time'
import { askCourseDetail } from '../course-detail'
import { useTimeSlots } from './use-time-slots'

/** A course that is booked from a studio's own list: its length, day and start are chosen before the pay page. */
export function useCourseTimes() {
  const { course_id = '', coach_id = '', hall_id = '', courseDate } = usePage().query
  const course = { course_id, coach_id, hall_id }

  const date = ref(formatTime(courseDate || Date.now()))
  const days = buildDateStrip(9, '今日', weekdays)
  /** The strip always marks a day: today, where the address names one that it doesn't have. */
  const markedDate = computed(() => (days.find((one) => one.num === date.value) ?? days[0]!).num)
  const chosenRate = ref<number>()
  const start = ref('')

  const detail = useLatest((date: string) => askCourseDetail({ ...course, date }))
  void detail.run(date.value)

  const duration = computed(() => detail.value?.course_info.duration ?? 0)
  const rates = computed(() => (duration.value && detail.value?.course_info.duration_rate) || [])
  const minutesAt = (rate: number) => Math.round(duration.value * rate)
  const lengths = computed(() => rates.value.map((rate) => ({ rate, minutes: minutesAt(rate) })))
  // The member's choice wins, then the standard length, then the first on offer; it is 1 while no
  // lengths are known.
  const rate = computed(() => chosenRate.value ?? (rates.value.includes(1) ? 1 : (rates.value[0] ?? 1)))
  const minutes = computed(() => minutesAt(rate.value))

  const day = useTimeSlots()
  function loadTimeSlots() {
    start.value = ''
    return day.run({ ...course, date: date.value }, rate.value)
  }
  // The detail can set this off without a tap: if its lengths are 1.5 and 2, the rate moves from 1
  // to 1.5 and the starts are asked again.
  watch([date, rate], loadTimeSlots, { immediate: true })

  function chooseDay(next: string) {
    // The watcher stays silent when the value is the same, so a second tap on the day reloads
    // here.
    if (next === date.value) void loadTimeSlots()
    date.value = next
  }

  function chooseRate(next: number) {
    if (next === rate.value) void loadTimeSlots()
    chosenRate.value = next
  }

  function book() {
    if (!needLogin()) return
    if (day.value?.isClosed) return toast('暂无可约时间')
    if (!start.value) return toast('请选择预约时间')
    return push('/pages/privatecourse/coursepay', {
      ...course,
      courseDate: start.value,
      private_education_type: rate.value,
    })
  }

  return { detail, lengths, minutes, chooseRate, days, date, markedDate, chooseDay, day, start, book }
}
