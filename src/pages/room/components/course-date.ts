import type { RoomCourseInfo } from '@/api/records/rooms'
import { formatTime } from '@/utils/time'

/** "2030-05-01 09:00~10:00", on request with "(周三)" after the date. Empty for a class without a date. */
export function courseDate({ date, start_time, end_time }: RoomCourseInfo, { withWeekday = false } = {}) {
  if (!date) return ''
  const weekday = withWeekday ? ` (${formatTime(date, 'ddd')})` : ''
  return `${date}${weekday} ${start_time ?? ''}~${end_time ?? ''}`
}
