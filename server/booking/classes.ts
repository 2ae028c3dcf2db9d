/*
 * Works out how full each class is, what a member may do with it, and how it is described to the
 * app. The timetable supplies the plans, while the counts of taken and awaited places live in one
 * record per class, created on first use. free and status read these records for a given member,
 * and describe builds on both. The list, detail and home page endpoints choose plans and pass them
 * through describe.
 */
import type { CoursePlan } from '../../src/api/records/classes.ts'
import { paged, refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import { hallOfKind, levels } from './data/halls.ts'
import type { Member } from '../account/data/members.ts'
import { serverTime, yuan } from '../formats.ts'
import { classesOn, classOf, type ScheduledClass } from './timetable.ts'
import { visits } from './visits.ts'

/** How many places of a class are taken, and how many of these by special right. */
interface Seats {
  taken: number
  welfare: number
  newcomers: number
  /** Places that members wait for. */
  waiting: number
}

const minute = 60_000
/** Bookings open this many days ahead. */
const horizon = 9

/** The classes of the studios and how full they are. */
export function classes(studio: Studio) {
  const { get, post, now } = studio
  const { isNew } = studio.use(visits)
  const touched = new Map<number, Seats>()

  // Hands back the stored record itself, not a copy, so a change made to it shows in every later
  // count of that class.
  function seats(plan: ScheduledClass): Seats {
    const known = touched.get(plan.id)
    if (known) return known
    // A class with welfare places starts with one of them used, and one without starts at 0: four
    // leave three to give. Newcomers' places work the same way.
    const fresh = {
      taken: plan.booked,
      welfare: plan.welfare && 1,
      newcomers: plan.newcomers && 1,
      waiting: 0,
    }
    touched.set(plan.id, fresh)
    return fresh
  }

  const newcomersLeft = (plan: ScheduledClass) => Math.max(0, plan.newcomers - seats(plan).newcomers)
  const welfareLeft = (plan: ScheduledClass) => Math.max(0, plan.welfare - seats(plan).welfare)

  /** Places that this member can have: some are kept for people new to the studio. */
  function free(plan: ScheduledClass, member?: Member) {
    // Of 12 places with 7 taken, and 3 for newcomers of which 1 is used, 2 are kept back: a
    // newcomer finds 5 free, others 3. Without a member the places are kept back too.
    const kept = member && isNew(member, plan.hall.id) ? 0 : newcomersLeft(plan)
    return Math.max(0, plan.places - seats(plan).taken - kept)
  }

  /** 1 places free, 2 waiting places free, 3 running, -1 not to be booked, -2 full, -3 over. */
  function status(plan: ScheduledClass, member?: Member) {
    // The order of the tests matters: time comes first, so a full class that has begun is 3 and
    // not -2. Company classes are -1 even with places free. With a queue of 5, the fifth waiting
    // place turns 2 into -2, and a queue of 0 never gives 2.
    if (now() >= plan.end) return -3
    if (now() >= plan.start) return 3
    if (plan.course.type === 3 || plan.start > now() + horizon * 24 * 60 * minute) return -1
    if (free(plan, member)) return 1
    return seats(plan).waiting < plan.queue ? 2 : -2
  }

  // Status and places left depend on the member, so the same plan can read differently for two
  // people. Welfare places left are capped by the free ones: two left in a full class show as 0.
  function describe(plan: ScheduledClass, member?: Member): CoursePlan {
    const { course, coach, hall, room, online, start, end } = plan
    // Relies on serverTime giving date and time with one space between them; the slices below cut
    // hours and minutes out of the same text.
    const [date = '', startTime = ''] = serverTime(start).split(' ')
    return {
      id: plan.id,
      course_name: course.name,
      course_type: course.type,
      current_status: status(plan, member),
      date,
      start_time: startTime.slice(0, 5),
      end_time: serverTime(end).slice(11, 16),
      start_at: serverTime(start),
      end_at: serverTime(end),
      price: yuan(course.price),
      balance_price: yuan(course.price),
      course_strength: course.strength,
      array_course_label: course.labels,
      course_level_name: levels[hall.id]?.find(({ id }) => id === course.level)?.name ?? '',
      course_picture: `oss://course/${course.picture}.jpg`,
      course_introduction: course.introduction,
      class_instruction: online ? 'online_class_notes' : 'studio_class_notes',
      coach_id: coach.id,
      coach_name: coach.name,
      coach_avatar: `oss://coach/${coach.id}.jpg`,
      coach_score: coach.score,
      coach_description: coach.description,
      hall_id: hall.id,
      hall_name: hall.name,
      hall_full_address: hall.address,
      organization_id: hall.organization_id,
      classroom_id: room.id,
      classroom_name: room.name,
      classroom_type: online ? 1 : 0,
      max_order: plan.places,
      has_order: seats(plan).taken,
      welfare_amount: plan.welfare,
      welfare_has_order: seats(plan).welfare,
      welfare_amount_left: Math.min(welfareLeft(plan), free(plan, member)),
      new_member_amount: plan.newcomers,
      new_member_has_order: seats(plan).newcomers,
      new_member_amount_left: newcomersLeft(plan),
      order_notify_time: serverTime(start - 60 * minute),
      start_at_five: serverTime(start),
      start_at_five_msg: '课程即将开始，请确认能准时到场，预约后不可取消',
    }
  }

  const find = (id: unknown) => classOf(Number(id)) ?? refuse(400, 'CLASS_NOT_FOUND', '课程不存在')

  /** What is still to come stands first. Late in the evening that is the night's classes, after midnight. */
  function listed(hallId: number, date: string) {
    const all = classesOn(hallId, date, now())
    // Three hours ahead: at 23:00 this lets in tomorrow's classes that start up to 02:00.
    const isTonight = ({ start }: ScheduledClass) => start <= now() + 180 * minute
    if (date === studio.day(0)) all.push(...classesOn(hallId, studio.day(1), now()).filter(isTonight))
    // Classes that have begun follow in reverse. At 12:00, classes at 9, 11, 13 and 15 given in
    // that order come out as 13, 15, 11, 9.
    return [
      ...all.filter(({ start }) => start > now()),
      ...all.filter(({ start }) => start <= now()).reverse(),
    ]
  }

  post<{ hall_id: number; date: string; course_level_id: number; page: number; size: number }>(
    'hall/course/index/course-plan/list',
    ({ body, viewer }) => {
      // A missing level becomes NaN and, like 0, switches the filter off.
      const level = Number(body.course_level_id)
      const found = listed(Number(body.hall_id), body.date ?? studio.day(0)).filter(
        ({ course }) => !level || course.level === level,
      )
      return paged(
        found.map((plan) => describe(plan, viewer)),
        body,
      )
    },
  )

  get('hall/course/index/course-plan/detail', ({ query, viewer }) => describe(find(query.id), viewer))

  /** What the home page offers: the online classes that run or come next. */
  get('hall/course/index/course-plan/new-home-list', ({ query }) => {
    // A missing or zero hall_id falls back to the online studio.
    const hallId = Number(query.hall_id) || hallOfKind.online
    return [0, 1]
      .flatMap((offset) => classesOn(hallId, studio.day(offset), now()))
      .filter(({ end }) => end > now())
      .slice(0, 6)
      .map((plan) => {
        const { id, date, hall_id, start_time, course_name, course_picture, coach_name, coach_avatar } =
          describe(plan)
        // Holds only for classes yet to start; one that is running is marked in_class instead.
        const later = date === studio.day(0) ? 'today' : 'tomorrow'
        return {
          id,
          hall_id,
          start_time,
          plan_type: plan.start <= now() ? 'in_class' : later,
          course: { name: course_name, picture: course_picture },
          coach: { name: coach_name, avatar: coach_avatar },
        }
      })
  })

  return { find, seats, free, welfareLeft, status, describe }
}
