import type { BookingOrder } from '@/api/records/bookings'
import { openMapAt } from '@/hooks/outside/open-map'
import { courseTypeMap, getClassMode } from '@/utils/course-types'
import { comingDays, formatTime } from '@/utils/time'

/** The last item tells how a booking stands. Lists may come without. */
export const currentItem = ({ items }: Partial<BookingOrder>) => items?.at(-1)

/** 0 and 2: the server hasn't decided yet. */
export const isSettling = (status: number | undefined) => status === 0 || status === 2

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

/** "今天", "明天", else the weekday. */
export function dayName(date: string): string {
  const [today, tomorrow] = comingDays(2, '今天', 'ddd')
  if (date === today?.date) return today.label
  return date === tomorrow?.date ? '明天' : formatTime(date, 'ddd')
}

/** Shows the way to the class. */
export const openMap = ({ store_point, address }: BookingOrder) => openMapAt(store_point, address)
