import { privateCourseApi, type PrivateCourseQuery } from '@/api/PrivateCourseApi'
import { useLatest } from '@/hooks/asking/use-latest'
import { buildTimeSlots } from './time-slots'

/** The starts that a coach offers on a day, for a class of `duration_rate` times the standard length. */
export const useTimeSlots = () =>
  useLatest(async (query: PrivateCourseQuery, duration_rate?: number) => {
    const day = await privateCourseApi.unavaiableDate({ ...query, order_time_limit: true, duration_rate })
    return {
      isClosed: Boolean(day?.order_time_limit),
      slots: buildTimeSlots(day?.start_at, day?.end_at, 5, day?.unavailable_time ?? []),
    }
  })

export type DaySlots = ReturnType<typeof useTimeSlots>
