import type { BookingOrder } from '@/api/records/bookings'
import { openMapAt } from '@/hooks/outside/open-map'
import { courseTypeMap, getClassMode } from '@/utils/course-types'

/** The last item tells how a booking stands. Lists may come without. */
export const currentItem = ({ items }: Partial<BookingOrder>) => items?.at(-1)

/** By display status; others are plain. */
export const statusColours: Record<number, string> = {
  20: '#EE8600',
  [-20]: '#AAB1B6',
  10: '#1074E6',
  [-10]: '#AAB1B6',
  40: '#F08336',
  [-40]: '#FF4040',
  5: '#02B94E',
}

export const classMode = ({ type, course_class_mode }: BookingOrder) => getClassMode(type, course_class_mode)

/** "团课 ｜ 场馆" */
export function classForm(booking: BookingOrder): string {
  const { type, class_mode } = booking
  const place = class_mode === 0 ? '场馆' : '线上'
  return `${courseTypeMap[type] ?? ''} ｜ ${type === 2 ? classMode(booking) : place}`
}

export const timeText = ({ course_detail: { date, start_time, end_time } }: BookingOrder, until: '-' | '~') =>
  `${date} ${start_time} ${until} ${end_time}`

/** Shows the way to the class. */
export const openMap = ({ store_point, address }: BookingOrder) => openMapAt(store_point, address)
