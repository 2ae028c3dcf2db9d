import { channels, type TradeInfo } from '../../src/api/records/orders.ts'
import type { Quote } from './booking-price.ts'
import type { Member } from '../account/data/members.ts'
import type { BookingEvent, Means } from './means.ts'
import type { ScheduledClass } from './timetable.ts'

/** Some places of a class for one member, from the order to the end of the class. */
export interface Booking {
  id: number
  member: Member
  plan: ScheduledClass
  quote: Quote
  /** Places that are still held. */
  held: number
  /** How many of them were kept for people new to the studio. */
  asNew: number
  /**
   * 3 to pay, 2 paid and not settled yet, 5 waits for the coach, 9 the class was full, 10 queueing, -10 left the
   * queue, 20 booked, -20 cancelled, 40 attended. Whoever didn't come is found out by the clock.
   */
  status: number
  /** Asks for a place in the queue. */
  queued: boolean
  remark: string
  createdAt: number
  signedAt?: number
  /** Why the coach didn't take a private class. */
  refusal?: string
  trade?: TradeInfo
  /** Decides what becomes of it once it is paid, in place of the class's free places. */
  onPaid?: (booking: Booking) => void
  /** Told of the cents that were paid in money and, below zero, given back. */
  onMoney(cents: number): void
  /** Everything that was taken and, below zero, given back. */
  movements: { channel: Means['channel']; amount: number }[]
}

/** Bookings have one item each. Its id is another than the booking's, as on the real server. */
export const itemId = ({ id }: Booking) => id + 900_000

function note(booking: Booking, channel: Means['channel'], amount: number) {
  booking.movements.push({ channel, amount })
  if (channel === channels.balance || channel === channels.wechat || channel === channels.apple)
    booking.onMoney(amount)
}

export function take(booking: Booking, event: BookingEvent) {
  for (const means of booking.quote.means) {
    means.take(event)
    note(booking, means.channel, means.amount)
  }
}

/** Lets some places go and gives back what they cost. Parts add up to the whole, and a coupon goes back last. */
export function giveBack(booking: Booking, event: BookingEvent, places = booking.held) {
  const { quote, held } = booking
  const partFor = (amount: number, count: number) => Math.ceil((amount * count) / quote.places)
  booking.held -= places
  for (const means of quote.means) {
    const part = partFor(means.amount, held) - partFor(means.amount, booking.held)
    if (!part) continue
    means.giveBack(event, part)
    note(booking, means.channel, -part)
  }
}
