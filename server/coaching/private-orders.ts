import type { Hall } from '../../src/api/records/classes.ts'
import { classModes, type ClassMode } from '../../src/api/records/coaching.ts'
import { liveRole, type CourseFee } from '../../src/api/records/rooms.ts'
import type { Id } from '../../src/api/types.ts'
import type { Member } from '../account/data/members.ts'
import { agenda } from '../agenda.ts'
import { refuse } from '../answers.ts'
import type { Quote } from '../booking/booking-price.ts'
import { giveBack, type Booking } from '../booking/booking.ts'
import { bookings } from '../booking/bookings.ts'
import { hallOf, hallOfKind } from '../booking/data/halls.ts'
import type { Meeting, ScheduledClass } from '../booking/timetable.ts'
import type { Studio } from '../core.ts'
import { yuan } from '../formats.ts'
import { rooms } from '../live/rooms.ts'
import { privateCourses } from './data/private-courses.ts'
import { answerBy, diary } from './diary.ts'
import { priceOf, roster } from './roster.ts'

/** The private class that a member has in mind. Outside input, but for `home`. */
export interface Wish {
  coachId: unknown
  courseId: unknown
  mode: ClassMode
  /** In ms. */
  start: number
  /** How many times the usual length. */
  rate?: number
  venueKey?: string
  /** Where the coach is to come to. */
  home?: Omit<Meeting, 'mode'>
  /** For a class that is booked with a studio's own list: it is held there. */
  hall?: Hall
}

export type PrivateClass = ScheduledClass & { meeting: Meeting }

const firstId = 800001
/** The coaches whom nobody can log in as accept each order after this many ms. */
export const acceptTime = 20_000

/** Cents of a class's price that go to its coach. */
export const coachShareOf = ({ course }: ScheduledClass) => Math.round(course.price * 0.7)

/** A studio has its latitude first. */
const placeOf = ({ address, longitude_latitude }: Hall) => ({
  address: address ?? '',
  point: longitude_latitude?.split(',').reverse().join(','),
})

/** Private classes from the member's wish to the coach's answer. Their orders stand among the other bookings. */
export function privateOrders(studio: Studio) {
  const { now } = studio
  const { at } = studio.use(agenda)
  const orders = studio.use(bookings)
  const coaches = studio.use(roster)
  const { isOffered, isFree } = studio.use(diary)
  const all: Booking[] = []

  /** The class as it would be held, with its price. It may still lack its place: prices are asked before that. */
  function planOf({ coachId, courseId, mode, start, rate = 1, venueKey, home, hall }: Wish): PrivateClass {
    const coach = coaches.find(coachId)
    const course = privateCourses.find(({ id }) => id === Number(courseId))
    const price = course && priceOf(coach, course.id, mode, venueKey)
    if (!course || price === undefined) refuse(400, 'COURSE_NOT_FOUND', '教练暂未开设该课程')
    if (rate !== 1 && !course.rates.includes(rate)) refuse(400, 'INVALID_LENGTH', '请选择上课时长')

    const id = firstId + all.length
    const online = mode === classModes.online
    const venue =
      mode === classModes.inStore
        ? coach.venues.find(({ key, status }) => key === venueKey && status === 1)
        : undefined
    const place = mode === classModes.atHome ? home : hall && placeOf(hall)
    return {
      id,
      hall: hall ?? hallOf(online ? hallOfKind.online : hallOfKind.offline)!,
      course: { ...course, type: 2, price: Math.round(price * rate) },
      coach,
      room: online ? { id, name: '直播教室' } : { id: 0, name: venue?.name ?? (hall ? '私教室' : '') },
      online,
      meeting: { mode, rate, address: venue?.full_address, point: venue?.longitude_latitude, ...place },
      start,
      end: start + Math.round(course.minutes * rate) * 60_000,
      places: 1,
      booked: 0,
      queue: 0,
      welfare: 0,
      newcomers: 0,
    }
  }

  function accept(order: Booking) {
    if (order.status === 5) order.status = 20
  }

  function decline(order: Booking, reason: string) {
    if (order.status !== 5) return
    giveBack(order, 'cancelled')
    order.status = -20
    order.refusal = reason
  }

  /** Somebody else may have paid for the time first. */
  function askCoach(order: Booking, plan: PrivateClass) {
    if (!isFree(plan.coach, plan)) {
      giveBack(order, 'cancelled')
      order.status = 9
      return
    }
    order.status = 5
    at(plan.start - answerBy(plan.meeting.mode), () => decline(order, '教练未及时确认，系统已自动取消'))
    if (!coaches.find(plan.coach.id).member) at(now() + acceptTime, () => accept(order))
  }

  /** Without any check: also for what the demo begins with. */
  function open(
    member: Member,
    plan: PrivateClass,
    quote: Quote,
    asked: { remark?: string; partner_id?: Id },
  ) {
    const onPaid = (paid: Booking) => askCoach(paid, plan)
    const order = orders.open({ member, plan, quote, remark: asked.remark, onPaid }, asked.partner_id)
    all.push(order)
    return order
  }

  /** Orders a class that `planOf` has just made, and answers as the app expects it. */
  function place(...[member, plan, quote, asked]: Parameters<typeof open>) {
    const { mode, address } = plan.meeting
    if (!plan.online && !address) refuse(400, 'NO_ADDRESS', '请选择上课地址')
    if (!isOffered(plan.coach, plan, mode)) refuse(400, 'TIME_NOT_OFFERED', '该时间不可预约，请重新选择')
    if (!isFree(plan.coach, plan)) refuse(400, 'TIME_TAKEN', '该时间已被预约，请重新选择')
    orders.prepare(member, quote)
    return orders.answer(open(member, plan, quote, asked))
  }

  const feeOf = ({ plan, status }: Booking): CourseFee => ({
    sign_number: Number(status === 40),
    experience_member: 0,
    course_fee: yuan(coachShareOf(plan)),
    is_confirmed: status === 40 && now() >= plan.end,
  })

  studio.use(rooms).offer((roomId) => {
    const order = all.find(({ plan }) => plan.online && plan.id === roomId)
    if (!order || ![20, 40].includes(order.status)) return
    const { course, coach, hall, start, end } = order.plan
    function roleOf(member: Member) {
      if (coaches.of(member)?.id === coach.id) return liveRole.COACH
      return member === order?.member && order.status === 40 ? liveRole.MEMBER : undefined
    }
    return { name: course.name, start, end, hallId: hall.id, roleOf, fee: () => feeOf(order) }
  })

  return { planOf, place, open, accept, decline, feeOf }
}
