import type { PaymentChannel } from '../src/api/orders.ts'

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
  /** Of the amount, the part that belonged to the places that are free again. */
  giveBack: (event: BookingEvent, part: number) => void
}

/** What belongs to so many of a booking's places: parts always add up to the whole, and a coupon goes back last. */
export const partFor = (amount: number, places: number, all: number) => Math.ceil((amount * places) / all)
