import type { BookingOrder } from '@/api/BookingApi'
import { place } from '@/platform/place'
import { courseTypeMap } from '@/utils/course-types'
import { formatMoney, fromCents, toCents } from '@/utils/money'
import { comingDays, formatTime, wholeMinutes } from '@/utils/time'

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

const classModePrivate: Record<number, string> = { 1: '线上', 2: '上门', 3: '到店' }
const classModeGroup: Record<number, string> = { 1: '线上', 2: '上门', 3: '场馆' }

export const classMode = ({ type, course_class_mode }: BookingOrder) =>
  (type === 2 ? classModePrivate : classModeGroup)[course_class_mode] ?? ''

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
export async function openMap({ store_point, address }: BookingOrder) {
  const [longitude = NaN, latitude = NaN] = store_point.split(',').map(Number)
  await place.open({ latitude, longitude, name: address })
}

// ---- What it cost ------------------------------------------------------------------------------------------

const paymentNames: Record<string, string> = {
  20: '余额支付',
  30: '微信支付',
  40: '支付宝',
  50: '联卡券支付',
  60: 'Apple支付',
  70: '平台支付',
}

/** How the booking was paid first of all. */
const paymentType = ({ payments }: BookingOrder) => payments[0]?.channel

export function paymentName(booking: BookingOrder): string {
  const channel = paymentType(booking)
  return (channel === 10 ? booking.course_card?.name : paymentNames[String(channel)]) ?? ''
}

/** Uses of a course card, or yuan. */
export function priceText(booking: BookingOrder): string {
  const channel = paymentType(booking)
  if (channel === 10) return `${booking.total}次`
  return channel === 50 ? '￥0' : `￥${booking.total}`
}

/** What comes back for some of the places; nothing for what was free. */
export function refundText(booking: BookingOrder, places = booking.book_count): string {
  const { payments, total, book_count, course_card } = booking
  if (!payments.length) return ''
  // Welfare cards pay in a currency of their own, which the total doesn't count.
  if (payments.length > 1 || payments[0]!.channel === 50) return '支付的费用将原路退回'

  const share = (toCents(total) * places) / book_count
  if (!share) return ''
  const about = Number.isInteger(share) ? '' : '约'
  const amount = formatMoney(fromCents(share))
  switch (payments[0]!.channel) {
    case 10:
      return `${about}${amount}次将退回${course_card?.name ?? '课程卡'}`
    case 20:
      return `${about}￥${amount}将退回账户余额`
    default:
      return `${about}￥${amount}将原路退回`
  }
}

/** What a member should know before giving up places: in the last hour the studio need not agree. */
export const cancelNote = (booking: BookingOrder, places: number) =>
  wholeMinutes(Date.now(), booking.course_detail.start_at) < 60
    ? '距开课不足1小时，可能无法取消'
    : refundText(booking, places)
