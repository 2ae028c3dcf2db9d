import { bookingApi } from '@/api/BookingApi'
import type { BookingOrder } from '@/api/records/bookings'
import { listOf } from '@/api/answers'
import { sameId } from '@/utils/ids'
import { resultAddress, type Checkout } from './checkout'

const queueing = 10
/** Paid for and not given back: being settled, queueing, booked, attended. */
const standing: unknown[] = [0, 2, queueing, 20, 40]

const statusOf = ({ items, display_status }: BookingOrder) => items?.at(-1)?.status ?? display_status

/** The address of the result, when the member holds a place in the class or in its queue. */
export async function findBooking(checkout: Checkout) {
  const { plan, isStudio } = checkout
  const list = await bookingApi.getBookingList({
    mode: isStudio ? 1 : 2,
    hall_id: plan.hall_id,
    page: 1,
    size: 50,
  })
  const booking = listOf(list).find(
    (one) => sameId(one.course_detail?.id, plan.id) && standing.includes(statusOf(one)),
  )
  if (!booking) return undefined
  // The class may have filled up since, by this very booking.
  const current_status = statusOf(booking) === queueing ? 2 : 1
  return resultAddress({ ...checkout, plan: { ...plan, current_status } }, booking.id, true)
}
