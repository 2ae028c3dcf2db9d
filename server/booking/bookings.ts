/*
 * Takes an order from request to place and keeps the studio's bookings in one list. The order is
 * checked against class and price, stored with status 3 and charged; once the payment reports
 * back, its means are taken. From there a booking joins the queue, runs its own onPaid, or waits a
 * moment and then tries for its place. Callbacks scheduled on the clock look at the status again
 * when they run, because it may have changed in the meantime.
 */
import type { BookingRequest } from '../../src/api/HallCourseApi.ts'
import { channels, type CreatedOrder } from '../../src/api/records/orders.ts'
import type { Id } from '../../src/api/types.ts'
import { agenda } from '../agenda.ts'
import { refuse } from '../answers.ts'
import { bookingPrices, owedBy, type Quote } from './booking-price.ts'
import { giveBack, itemId, take, type Booking } from './booking.ts'
import { classes } from './classes.ts'
import type { Coach } from '../coaching/data/coaches.ts'
import type { Studio } from '../core.ts'
import type { Member } from '../account/data/members.ts'
import { payments } from '../trade/payments.ts'
import { sales } from '../trade/sales.ts'
import { places } from './places.ts'

const minute = 60_000
/** Between the payment and the moment at which the place is given, somebody else may be first. */
const settling = 2500
const payWithin = 15 * minute
/** Before the class. */
export const cancelUntil = 60 * minute

/** By the state of the class. */
const refusals: Record<number, string> = {
  1: '已有空位，可直接预约',
  2: '名额已满，可选择排队',
  3: '课程已开始，无法预约',
  [-1]: '该课程不可预约',
  [-2]: '名额已满，无法预约',
  [-3]: '课程已结束，无法预约',
}

/** Booking a class or a place in its queue, and giving it up again. */
export function bookings(studio: Studio) {
  const { post, get, now } = studio
  const { at } = studio.use(agenda)
  const timetable = studio.use(classes)
  const quote = studio.use(bookingPrices)
  const { charge } = studio.use(payments)
  const { sold } = studio.use(sales)
  const { allot, release, queue, leaveQueue } = studio.use(places)
  // Nothing is taken out of this list: open counts ids from its length, so after three bookings
  // the next is 60004, and removing one would hand out 60003 again.
  const all: Booking[] = []

  const of = (member: Member) => all.filter((booking) => booking.member === member)
  // Looks only among the member's own bookings, so somebody else's order id is refused like an
  // unknown one.
  const find = (member: Member, test: (booking: Booking) => boolean) =>
    of(member).find(test) ?? refuse(400, 'BOOKING_NOT_FOUND', '预约不存在')
  // The change to -40 is worked out on reading and not stored: booking.status itself stays 20 when
  // the class ends.
  const statusOf = ({ status, plan }: Booking) => (status === 20 && now() >= plan.end ? -40 : status)

  function book(member: Member, body: Partial<BookingRequest>, queued: boolean): CreatedOrder {
    const plan = timetable.find(body.course_plan_id)
    const status = timetable.status(plan, member)
    if (status !== (queued ? 2 : 1)) refuse(422, 'CLASS_STATUS', refusals[status] ?? '')

    const price = quote(member, plan, body)
    const free = timetable.free(plan, member)
    // Status 1 promises one free place, not enough of them: three asked with two left pass the
    // check above and stop here. A queued order waits for places, so it skips this.
    if (!queued && price.places > free) refuse(422, 'CLASS_FULL', `仅剩${free}个名额`)
    // Must come before open, or the new order would be closed together with the older unpaid ones.
    prepare(member, price)
    return answer(open({ member, plan, quote: price, queued, remark: body.remark }, body.partner_id))
  }

  /** The last step before an order is opened. */
  function prepare(member: Member, price: Quote) {
    // A check that throws leaves the older unpaid orders as they were.
    price.means.forEach(({ check }) => check?.())
    // A coupon may be promised to one order only, so an order left unpaid makes way for the next.
    of(member).forEach(closeUnpaid)
  }

  function open(
    some: Pick<Booking, 'member' | 'plan' | 'quote'> & Partial<Pick<Booking, 'queued' | 'remark' | 'onPaid'>>,
    partnerId?: Id,
  ) {
    const { member, plan } = some
    const kind = plan.meeting ? 'private' : 'class'
    const booking: Booking = {
      queued: false,
      ...some,
      id: 60001 + all.length,
      held: some.quote.places,
      asNew: 0,
      status: 3,
      remark: String(some.remark ?? '').slice(0, 200),
      createdAt: now(),
      movements: [],
      onMoney: (cents) =>
        sold({ member, kind, name: plan.course.name, cents, hallId: plan.hall.id, partnerId }),
    }
    all.push(booking)
    // The debt is in cents: 8800 owed is charged as 88.
    booking.trade = charge(owedBy(booking.quote) / 100, () => paid(booking))
    // Payment doesn't call this off; closeUnpaid does nothing once the status has left 3.
    at(now() + payWithin, () => closeUnpaid(booking))
    return booking
  }

  function closeUnpaid(booking: Booking) {
    if (booking.status === 3) booking.status = -20
  }

  // Status 3 here means that the money is still to come; an order already paid while it was opened
  // counts as a success.
  const answer = ({ id, status, trade }: Booking): CreatedOrder =>
    status === 3 ? { id, success: false, trade_info: trade } : { id, success: true }

  function paid(booking: Booking) {
    if (booking.status !== 3) {
      // Closed while the member still looked at the payment: the money goes straight back.
      const amount = owedBy(booking.quote)
      // Both directions are recorded, 8800 owed as 8800 and -8800, and the status stays as it is.
      // take isn't run, so the quote's means are left alone.
      booking.movements.push(
        { channel: channels.wechat, amount },
        { channel: channels.wechat, amount: -amount },
      )
      return
    }
    take(booking, booking.queued ? 'queued' : 'booked')
    // onPaid replaces both the queue and the wait for a place.
    if (booking.onPaid) return booking.onPaid(booking)
    if (booking.queued) return queue(booking)
    booking.status = 2
    at(now() + settling, (time) => {
      // The means are taken by now. If allot finds no place they go back and the booking ends at
      // 9; a status other than 2 means that it was changed during the wait and is left alone.
      if (booking.status !== 2 || allot(booking, time)) return
      giveBack(booking, 'cancelled')
      booking.status = 9
    })
  }

  post<BookingRequest>('hallcore/course/member/course-plan-order/queue', ({ member, body }) =>
    book(member, body, true),
  )

  post<{ order_id: number; num: number }>(
    'hallcore/course/member/course-plan-order/cancel',
    ({ member, body }) => {
      const booking = find(member, ({ id }) => id === Number(body.order_id))
      const { plan, held } = booking
      const count = Number(body.num)
      if (booking.status === -20) return { success: true }
      if (plan.course.type === 3) refuse(422, 'NOT_CANCELLABLE', '企业课预约无法取消')
      if (![5, 20].includes(booking.status)) refuse(422, 'NOT_CANCELLABLE', '当前状态无法取消预约')
      // For a class at 18:00, 17:00 sharp is still in time.
      if (now() > plan.start - cancelUntil) refuse(422, 'TOO_LATE', '开课前1小时内无法取消预约')
      // Written as a negation so that a missing number, which is NaN here, is refused too. Fewer
      // places than are held may be given up.
      if (!(count >= 1 && count <= held)) refuse(422, 'INVALID_AMOUNT', '请选择需要取消的人数')
      release(booking, count)
      return { success: true }
    },
  )

  post<{ item_id: number }>('hallcore/course/member/course-plan-order/queue-cancel', ({ member, body }) => {
    const booking = find(member, (one) => itemId(one) === Number(body.item_id))
    if (booking.status === -10) return { success: true }
    if (booking.status !== 10) refuse(422, 'NOT_QUEUEING', '当前不在排队中')
    leaveQueue(booking)
    return { success: true }
  })

  /** Demo only: what the member's bookings took from whom, for tests that compare it with the pages. */
  get('demo/bookings', ({ member }) =>
    of(member).map((booking) => ({
      id: booking.id,
      course_plan_id: booking.plan.id,
      status: statusOf(booking),
      held: booking.held,
      movements: booking.movements,
    })),
  )

  // Bookings of every status, closed and cancelled ones included; callers pick what they need.
  const inClass = (planId: number) => all.filter(({ plan }) => plan.id === planId)

  const privateWith = (coach: Coach) => all.filter(({ plan }) => plan.meeting && plan.coach.id === coach.id)

  return { of, inClass, privateWith, find, statusOf, book, prepare, open, answer }
}
