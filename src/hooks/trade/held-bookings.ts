import { listOf } from '@/api/answers'
import { bookingApi } from '@/api/BookingApi'
import type { BookingOrder } from '@/api/records/bookings'
import type { Id } from '@/api/types'
import { certain } from './use-charge'

const toPay = 3
const queueing = 10
/** Paid for and not given back: being settled, waiting for the coach, queueing, booked, attended. */
const standing: unknown[] = [0, 2, 5, queueing, 20, 40]

const statusOf = ({ items, display_status }: BookingOrder) => items?.at(-1)?.status ?? display_status

export const isHeld = (booking: BookingOrder) => standing.includes(statusOf(booking))
export const isQueueing = (booking: BookingOrder) => statusOf(booking) === queueing

interface Sought {
  hallId: () => Id
  /** Where the member's list has it; `isSought` picks it there. */
  list: () => { mode: Id; hall_id?: Id }
  isSought: (booking: BookingOrder) => boolean
}

/**
 * How a charge finds a class that was booked unawares: by its id once that is known, else among the member's own,
 * less those from before.
 */
export function bookingLookups({ hallId, list, isSought }: Sought) {
  async function held() {
    const bookings = listOf(await bookingApi.getBookingList({ ...list(), page: 1, size: 50 }))
    return bookings.filter((booking) => isHeld(booking) && isSought(booking))
  }
  return {
    kind: 'booking' as const,
    where: '我的预约',
    before: async () => (await held()).map(({ id }) => id),
    find: async (before: Id[]) => (await held()).find(({ id }) => !before.includes(id)),
    async findPaid(id: Id) {
      const booking = certain(await bookingApi.getBookingDetail({ id, hall_id: hallId() }))
      if (isHeld(booking)) return booking
      // Full, or cancelled: what was paid for it has gone back.
      return statusOf(booking) === toPay ? false : null
    },
  }
}
