import type { PaymentChannel } from '../../src/api/records/orders.ts'

/** What happens to the places that a booking pays for. */
export type BookingEvent = 'booked' | 'cancelled' | 'queued' | 'left'

/** One thing that a booking is paid with. */
export interface Means {
  channel: PaymentChannel | 'coupon'
  /** Uses of a course card, cents, or the one coupon. */
  amount: number
  name?: string
  /** Refuses what can't be paid after all. Asked before anything is taken. */
  check?: () => void
  take: (event: BookingEvent) => void
  /** The part of the amount that belonged to places which are free again. */
  giveBack: (event: BookingEvent, part: number) => void
}
