import { listOf } from '@/api/answers'
import { bookingApi } from '@/api/BookingApi'
import { privateCourseApi } from '@/api/PrivateCourseApi'
import type { BookingOrder } from '@/api/records/bookings'
import type { Id } from '@/api/types'
import { certain } from '@/hooks/trade/use-charge'
import { sameId } from '@/utils/ids'

/** Paid for and not given back: being settled, waiting for the coach, booked, attended. */
const standing: unknown[] = [0, 2, 5, 20, 40]

const isStanding = ({ items, display_status }: BookingOrder) =>
  standing.includes(items?.at(-1)?.status ?? display_status)

/**
 * The ids of the member's private classes with a coach. Online or not: a home visit is ordered at the online hall
 * too, and nothing says under which of the two the server lists it.
 */
export async function heldClasses(coachId: Id) {
  const bookings = await bookingApi.getBookingList({ mode: '', page: 1, size: 50 })
  return listOf(bookings)
    .filter((one) => one.type === 2 && sameId(one.coach_id, coachId) && isStanding(one))
    .map(({ id }) => id)
}

export const isHeld = async (id: Id, hall_id: Id) =>
  isStanding(certain(await privateCourseApi.resultDetail({ id, hall_id })))
