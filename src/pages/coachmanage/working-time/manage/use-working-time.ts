/*
 * Loads a month of the coach's plans and picks from it the days to mark and the details of the
 * chosen day. The calendar sets `date` through `chooseDay`; a new month loads anew, and so does
 * showing the page.
 */
import { computed, ref, watch } from 'vue'
import { coachApi } from '@/api/CoachApi'
import { useLatest } from '@/hooks/asking/use-latest'
import { onShow, push } from '@/shell'
import { formatTime, monthOf } from '@/utils/time'
import type { CalendarEvent } from '@/components/calendar/month'
import { currentOrg } from '../../current-org'

/** The coach's classes and rests in the month of the chosen day. */
export function useWorkingTime() {
  /** Empty until the calendar has told of one. */
  const date = ref('')
  // Two days of the same month give the same value, so moving between them doesn't set off the
  // watcher below.
  const monthDate = computed(() => date.value && monthOf(date.value))
  const coursePlans = useLatest(() =>
    coachApi.workinghours({ date: monthDate.value || monthOf() }, currentOrg()),
  )
  // Takes no arguments, so the old and new month that `watch` passes don't reach `run`.
  const getWorkingTimeManage = () => coursePlans.run()
  watch(monthDate, getWorkingTimeManage)
  onShow(getWorkingTimeManage)

  return {
    date,
    coursePlans,
    selected: computed(() =>
      Object.entries(coursePlans.value ?? {})
        .filter(([, day]) => day?.has_course_plan)
        .map(([date]) => ({ date })),
    ),
    currentPlans: computed(() => coursePlans.value?.[date.value]?.detail ?? []),
    getWorkingTimeManage,
    chooseDay: ({ fulldate }: CalendarEvent) => (date.value = formatTime(fulldate)),
    openSetting: () =>
      push('/pages/coachmanage/working-time/setting/index', { date: date.value, coach_id: '' }),
  }
}
