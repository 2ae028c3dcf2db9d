/*
 * Words the price of a booking and how it was paid, both by the channel of its first payment.
 */
import { channels } from '@/api/records/orders'
import type { BookingOrder } from '@/api/records/bookings'

/**
 * Course cards are missing here because they go by the card's own name.
 */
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
  // Without a payment the key is 'undefined', which finds no name and gives ''.
  return (channel === channels.courseCard ? booking.course_card?.name : paymentNames[String(channel)]) ?? ''
}

/** Uses of a course card, or yuan. */
export function priceText(booking: BookingOrder): string {
  const channel = paymentType(booking)
  if (channel === channels.courseCard) return `${booking.total}次`
  // An unpaid booking also ends here and shows its total in yuan.
  return channel === channels.unionCard ? '￥0' : `￥${booking.total}`
}
