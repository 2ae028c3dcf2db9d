import type { BookingOrder } from '@/api/records/bookings'
import { formatMoney, fromCents, toCents } from '@/utils/money'
import { wholeMinutes } from '@/utils/time'

const paymentNames: Record<string, string> = {
  20: '余额支付',
  30: '微信支付',
  40: '支付宝',
  50: '联卡券支付',
  60: 'Apple支付',
  70: '平台支付',
}

/** How the booking was paid first of all. */
const paymentType = ({ payments }: BookingOrder) => payments?.[0]?.channel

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
  if (!payments?.length) return ''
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
