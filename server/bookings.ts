import type { BookingRequest } from '../src/api/HallCourseApi.ts'
import type { CreatedOrder, TradeInfo } from '../src/api/orders.ts'
import { agenda } from './agenda.ts'
import { refuse } from './answers.ts'
import { bookingPrices, owedBy, type Quote } from './booking-price.ts'
import { classes } from './classes.ts'
import type { Studio } from './core.ts'
import type { Member } from './data/members.ts'
import { partFor, type BookingEvent, type Means } from './means.ts'
import { payments } from './payments.ts'
import type { ScheduledClass } from './timetable.ts'
import { visits } from './visits.ts'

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
   * 3 to pay, 2 paid and not settled yet, 9 the class was full, 10 queueing, -10 left the queue, 20 booked,
   * -20 cancelled, 40 attended. Whoever didn't come is found out by the clock: see `statusOf`.
   */
  status: number
  queued: boolean
  remark: string
  createdAt: number
  signedAt?: number
  trade?: TradeInfo
  /** What was asked for, to know the same request again. */
  request: string
  /** Everything that was taken and, below zero, given back. */
  movements: { channel: Means['channel']; amount: number; at: number }[]
}

const minute = 60_000
/** Between the payment and the moment at which the place is given, somebody else may be first. */
const settling = 2500
const payWithin = 15 * minute
/** How long the same request again counts as one whose answer was lost, not as a second wish. */
const retryWithin = 2 * minute
/** As long as members queue, somebody outside the demo gives a place up this often. */
const queueMoves = 2 * minute
export const cancelUntil = 60 * minute

const refusals: Record<number, string> = {
  1: '已有空位，请返回重新预约',
  2: '名额已满，请返回选择排队',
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
  const { add: addVisit, isNew } = studio.use(visits)
  const all: Booking[] = []

  const of = (member: Member) => all.filter((booking) => booking.member === member)
  const statusOf = ({ status, plan }: Booking) => (status === 20 && now() >= plan.end ? -40 : status)

  function move(booking: Booking, means: Means, amount: number) {
    booking.movements.push({ channel: means.channel, amount, at: now() })
  }

  /** Gives back what belongs to the places between those held before and those held now. */
  function giveBack(booking: Booking, event: BookingEvent, before: number) {
    const { means, places } = booking.quote
    for (const one of means) {
      const part = partFor(one.amount, before, places) - partFor(one.amount, booking.held, places)
      if (!part) continue
      one.giveBack(event, part)
      move(booking, one, -part)
    }
  }

  function end(booking: Booking, status: number, event: BookingEvent = 'cancelled') {
    const before = booking.held
    booking.status = status
    booking.held = 0
    giveBack(booking, event, before)
  }

  function book(member: Member, body: Partial<BookingRequest>, queued: boolean): CreatedOrder {
    const plan = timetable.find(body.course_plan_id)
    const { amount, payment, order_type, privileges } = body
    const request = JSON.stringify([queued, amount, payment, order_type, privileges?.map(({ id }) => id)])
    const known = of(member).find((one) => one.plan.id === plan.id && [3, 2, 10, 20, 40].includes(one.status))
    if (known?.request === request && (known.status === 3 || now() - known.createdAt < retryWithin)) {
      return answer(known)
    }
    if (known && known.status !== 3) {
      refuse(400, 'ALREADY_BOOKED', known.status === 10 ? '您已在排队中' : '您已预约该课程')
    }
    const status = timetable.status(plan, member)
    if (status !== (queued ? 2 : 1)) refuse(400, 'CLASS_STATUS', refusals[status] ?? '')

    const price = quote(member, plan, body)
    if (!queued && price.places > timetable.free(plan, member)) {
      refuse(400, 'CLASS_FULL', `仅剩${timetable.free(plan, member)}个名额`)
    }
    price.means.forEach(({ check }) => check?.())
    // A coupon may be promised to one order only, so an order left unpaid makes way for the next.
    for (const one of of(member)) if (one.status === 3) one.status = -20
    return answer(open({ member, plan, quote: price, queued, request, remark: body.remark }))
  }

  function open(
    some: Pick<Booking, 'member' | 'plan' | 'quote' | 'queued' | 'request'> & { remark?: string },
  ) {
    const booking: Booking = {
      ...some,
      id: 60001 + all.length,
      held: some.quote.places,
      asNew: 0,
      status: 3,
      remark: String(some.remark ?? '').slice(0, 100),
      createdAt: now(),
      movements: [],
    }
    all.push(booking)
    booking.trade = charge(owedBy(booking.quote) / 100, () => paid(booking))
    at(now() + payWithin, () => {
      if (booking.status === 3) booking.status = -20
    })
    return booking
  }

  const answer = ({ id, status, trade }: Booking): CreatedOrder =>
    status === 3 ? { id, success: false, trade_info: trade } : { id, success: true }

  function paid(booking: Booking) {
    const { means } = booking.quote
    if (booking.status !== 3) {
      // The order was closed while the member still looked at the payment: the money goes back.
      const wechat = means.find(({ channel }) => channel === 30)!
      move(booking, wechat, wechat.amount)
      move(booking, wechat, -wechat.amount)
      return
    }
    for (const one of means) {
      one.take(booking.queued ? 'queued' : 'booked')
      move(booking, one, one.amount)
    }
    if (booking.queued) return queue(booking)
    booking.status = 2
    at(now() + settling, () => {
      if (booking.status === 2 && !allot(booking)) end(booking, 9)
    })
  }

  /** Gives the booking its places when the class still has them. */
  function allot(booking: Booking) {
    const { plan, member, held, quote } = booking
    if (timetable.free(plan, member) < held) return false
    if (quote.isWelfare && !timetable.welfareLeft(plan)) return false
    const seats = timetable.seats(plan)
    booking.asNew = isNew(member, plan.hall.id) ? Math.min(held, plan.newcomers - seats.newcomers) : 0
    seats.taken += held
    seats.newcomers += booking.asNew
    if (quote.isWelfare) seats.welfare += 1
    booking.status = 20
    addVisit(member, plan.hall.id)
    return true
  }

  function release(booking: Booking, places: number) {
    const seats = timetable.seats(booking.plan)
    const kept = Math.min(booking.asNew, booking.held - places)
    seats.taken -= places
    seats.newcomers -= booking.asNew - kept
    booking.asNew = kept
    if (booking.quote.isWelfare) seats.welfare -= 1
  }

  const queueOf = ({ id }: ScheduledClass) =>
    all.filter((booking) => booking.plan.id === id && booking.status === 10)

  function queue(booking: Booking) {
    const { plan, held } = booking
    const isFirst = !queueOf(plan).length
    booking.status = 10
    timetable.seats(plan).waiting += held
    at(plan.start, () => booking.status === 10 && leave(booking))
    if (isFirst) at(now() + queueMoves, (time) => somebodyLeaves(plan, time))
  }

  function somebodyLeaves(plan: ScheduledClass, time: number) {
    if (!queueOf(plan).length || time >= plan.start) return
    timetable.seats(plan).taken -= 1
    moveUp(plan)
    at(time + queueMoves, (next) => somebodyLeaves(plan, next))
  }

  function moveUp(plan: ScheduledClass) {
    for (const booking of queueOf(plan)) {
      if (allot(booking)) timetable.seats(plan).waiting -= booking.held
    }
  }

  function leave(booking: Booking) {
    timetable.seats(booking.plan).waiting -= booking.held
    end(booking, -10, 'left')
  }

  const find = (member: Member, test: (booking: Booking) => boolean) =>
    of(member).find(test) ?? refuse(400, 'BOOKING_NOT_FOUND', '预约不存在')

  post<BookingRequest>('hallcore/course/member/course-plan-order/create', ({ member, body }) =>
    book(member, body, false),
  )

  post<BookingRequest>('hallcore/course/member/course-plan-order/queue', ({ member, body }) =>
    book(member, body, true),
  )

  post<{ order_id: number; num: number }>(
    'hallcore/course/member/course-plan-order/cancel',
    ({ member, body }) => {
      const booking = find(member, ({ id }) => id === Number(body.order_id))
      const { plan, held } = booking
      const places = Number(body.num)
      if (booking.status === -20) return { success: true }
      if (plan.course.type === 3) refuse(400, 'NOT_CANCELLABLE', '企业课预约无法取消')
      if (booking.status !== 20) refuse(400, 'NOT_CANCELLABLE', '当前状态无法取消预约')
      if (now() > plan.start - cancelUntil) refuse(400, 'TOO_LATE', '开课前1小时内无法取消预约')
      if (!(places >= 1 && places <= held)) refuse(400, 'INVALID_AMOUNT', '请选择需要取消的人数')
      release(booking, places)
      if (places === held) end(booking, -20)
      else {
        booking.held -= places
        giveBack(booking, 'cancelled', held)
      }
      moveUp(plan)
      return { success: true }
    },
  )

  post<{ item_id: number }>('hallcore/course/member/course-plan-order/queue-cancel', ({ member, body }) => {
    const booking = find(member, (one) => itemId(one) === Number(body.item_id))
    if (booking.status === -10) return { success: true }
    if (booking.status !== 10) refuse(400, 'NOT_QUEUEING', '当前不在排队中')
    leave(booking)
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

  return { of, find, statusOf, queueOf, open, allot }
}

/** Bookings have one item each. Its id is another than the booking's, as on the real server. */
export const itemId = ({ id }: Booking) => id + 900_000
