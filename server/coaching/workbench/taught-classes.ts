/*
 * Finds the classes a coach teaches, from the timetable and from private bookings, and keeps track
 * of when the coach signed in and out. Sign-ins made here are held in `presences`; for classes
 * that ended before this service started, `presenceAt` works out a plausible record instead.
 * `signIn`, `signOut` and `describe` all read presence through it, so both kinds look alike to
 * callers. Callers first get a class from `on` or `find`, which check whose it is, and then pass
 * it to the others, which don't.
 */
import dayjs from 'dayjs'
import type { CoachCoursePlan } from '../../../src/api/records/workbench.ts'
import { refuse } from '../../answers.ts'
import { appraisals } from '../../booking/appraisals.ts'
import { bookings } from '../../booking/bookings.ts'
import { classes } from '../../booking/classes.ts'
import { hallOfKind, halls } from '../../booking/data/halls.ts'
import { classesOn, classModeOf, classOf, whereIs, type ScheduledClass } from '../../booking/timetable.ts'
import type { Studio } from '../../core.ts'
import { serverTime, yuan } from '../../formats.ts'
import type { Coach } from '../data/coaches.ts'
import { privateOrders } from '../private-orders.ts'

interface Presence {
  signedIn?: number
  signedOut?: number
}

const minute = 60_000

/** A coach may sign in from two hours before a class until its end; at a studio's own desk, all that day. */
function signInOpens({ start, online, meeting }: ScheduledClass) {
  // For a class at 10:00 this gives 08:00 if it is online or private, and 00:00 of the same day
  // otherwise.
  return online || meeting ? start - 120 * minute : dayjs(start).startOf('day').valueOf()
}

const openHalls = halls.filter(({ id }) => id !== hallOfKind.test)

/**
 * `signedOut` is tested first because a finished record holds both times.
 */
function inWords({ signedIn, signedOut }: Presence) {
  if (signedOut) return '已签退'
  return signedIn ? '已签到' : '未签到'
}

/** The classes that a coach teaches, of the timetable and private ones, and whether the coach has come. */
export function taughtClasses(studio: Studio) {
  const { now } = studio
  const timetable = studio.use(classes)
  const { inClass, privateWith } = studio.use(bookings)
  const { feeOf } = studio.use(privateOrders)
  const { commentOn } = studio.use(appraisals)
  // Read once and never moved, unlike `now()`: it divides classes with an assumed record from
  // those that need a real sign-in.
  const began = now()
  // By class id, timetable and private classes together. It holds only what `signIn` and `signOut`
  // wrote, in memory.
  const presences = new Map<number, Presence>()

  // Other bookings are no classes yet, or no longer. Both statuses are needed: 40 is the one that
  // `describe` counts as present, and a class has to stay listed after its member has come.
  const privateClassesOf = (coach: Coach) =>
    privateWith(coach)
      .filter(({ status }) => status === 20 || status === 40)
      .map(({ plan }) => plan)

  /** In the order of the day; without `orgId`, of all organisations. */
  function on(coach: Coach, date: string, orgId?: number) {
    // `classesOn` gives everybody's classes in a hall, hence the filter by coach below. Private
    // classes go through the same filter for the sake of the organisation.
    const planned = openHalls.flatMap(({ id }) => classesOn(id, date, now()))
    const agreed = privateClassesOf(coach).filter(({ start }) => dayjs(start).isSame(date, 'day'))
    return [...planned, ...agreed]
      .filter((plan) => plan.coach.id === coach.id && (!orgId || plan.hall.organization_id === orgId))
      .sort((a, b) => a.start - b.start)
  }

  function find(coach: Coach, id: unknown, orgId?: number) {
    // The id may be text from a query, so it is made a number before it is compared.
    const plan = classOf(id) ?? privateClassesOf(coach).find((one) => one.id === Number(id))
    // A class of another organisation is reported as not found, before anything is said about
    // whose it is.
    if (!plan || (orgId && plan.hall.organization_id !== orgId)) refuse(400, 'CLASS_NOT_FOUND', '课程不存在')
    return plan.coach.id === coach.id ? plan : refuse(400, 'NOT_OWN_CLASS', '您不是这节课的教练')
  }

  /** Of a coach's classes in one studio, the last that was over when the demo began. */
  function isLatest({ hall, coach, start }: ScheduledClass) {
    const later = classesOn(hall.id, serverTime(start).slice(0, 10), began)
    // With classes that ended at 09:00 and 11:00 and a start of the service at 12:00, only the
    // second is the latest. A later class still running at that time doesn't count.
    return !later.some((plan) => plan.coach === coach && plan.start > start && plan.end < began)
  }

  /** Before the demo began, coaches never missed a class; what is left today is to sign out of the latest. */
  function presenceAt(plan: ScheduledClass): Presence {
    const { id, start, end, online, meeting } = plan
    const known = presences.get(id)
    // A real record wins over an assumed one. A class that ended at `began` or later gets an empty
    // record, so the coach has to sign in themselves.
    if (known || end >= began) return known ?? {}
    // `isLatest` stands last because it goes through a whole day of the timetable.
    const isLeft = !online && !meeting && dayjs(start).isSame(began, 'day') && isLatest(plan)
    // A past class from 10:00 to 11:00 reads as signed in at 09:50 and out at 11:00; the one left
    // open has no sign-out yet.
    return { signedIn: start - 10 * minute, signedOut: isLeft ? undefined : end }
  }

  const canSignIn = (plan: ScheduledClass) => now() >= signInOpens(plan) && now() < plan.end

  function signIn(plan: ScheduledClass) {
    if (presenceAt(plan).signedIn) refuse(400, 'SIGNED_IN', '您已签到')
    if (!canSignIn(plan)) refuse(400, 'NOT_NOW', '当前不在签到时间内')
    presences.set(plan.id, { signedIn: now() })
    return { success: true }
  }

  function signOut(plan: ScheduledClass) {
    const { signedIn, signedOut } = presenceAt(plan)
    // One code covers both cases, and only the message tells them apart.
    if (!signedIn || signedOut) refuse(400, 'NOT_SIGNED_IN', signedOut ? '您已签退' : '请先签到')
    // The sign-in time is written along with the sign-out, since for a past class it was only
    // assumed and from now on the stored record is used.
    presences.set(plan.id, { signedIn, signedOut: now() })
    return { success: true }
  }

  // Empty for anything but a private class with a booking. `describe` spreads this last, so
  // `has_order` here replaces the timetable's. The comment status appears only once the fee is
  // confirmed.
  function privateFacts(plan: ScheduledClass): Partial<CoachCoursePlan> {
    const [order] = inClass(plan.id)
    if (!plan.meeting || !order) return {}
    // The contact given for the meeting goes before the member's own data, separately for name and
    // number.
    const { name = order.member.nickname, mobile = order.member.mobile } = plan.meeting.contact ?? {}
    const { course_fee, is_confirmed } = feeOf(order)
    return {
      has_order: 1,
      member_info: { nickname: name, contact: mobile },
      remark: order.remark,
      price: yuan(plan.course.price),
      course_fee,
      course_fee_confirmed: is_confirmed,
      ...(is_confirmed && { comment_status: commentOn(order) ? 2 : 1 }),
    }
  }

  function describe(plan: ScheduledClass): CoachCoursePlan {
    const { signedIn, signedOut } = presenceAt(plan)
    const { date, start_time, end_time, start_at, end_at, coach_avatar, has_order } = timetable.describe(plan)
    const isOver = now() >= plan.end
    // People outside the demo come in time.
    const strangers = now() >= plan.start ? plan.booked : 0
    // With 12 strangers booked and 2 members at status 40, this is 2 before the class starts and
    // 14 from then on.
    const present = strangers + inClass(plan.id).filter(({ status }) => status === 40).length
    return {
      id: plan.id,
      hall_id: plan.hall.id,
      hall_name: plan.meeting ? '私教课' : plan.hall.name,
      organization_id: plan.hall.organization_id,
      type: plan.course.type,
      class_mode: classModeOf(plan),
      course_name: plan.course.name,
      date,
      start_time,
      end_time,
      start_at,
      end_at,
      coach_name: plan.coach.name,
      coach_avatar,
      classroom_name: plan.room.name,
      classroom_type: Number(plan.online),
      classroom_id: plan.online ? plan.room.id : null,
      ...whereIs(plan),
      coach_type: inWords({ signedIn, signedOut }),
      sign_at: signedIn ? serverTime(signedIn) : null,
      sign_out_at: signedOut ? serverTime(signedOut) : null,
      is_course_over: isOver,
      status: Number(isOver || !!signedOut),
      has_order,
      max_order: plan.places,
      sign_number: present,
      has_face_number: plan.online ? 0 : present,
      has_attend_amount: 0,
      ...privateFacts(plan),
    }
  }

  return { on, find, describe, presenceAt, canSignIn, signIn, signOut }
}
