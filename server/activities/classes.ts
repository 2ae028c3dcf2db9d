/*
 * Joins the classes inside activity plans to the live rooms: it lists them for the coach and the
 * staff, lets the coach sign in and inspectors enter, and tells the rooms who has which role. The
 * id of a class is also the id of its room. Classes are read from the plans at each call and
 * attendance from the registrations; only the coach's sign-ins are kept here.
 */
import type { CoachActivityClass } from '../../src/api/records/activities.ts'
import { liveRole } from '../../src/api/records/rooms.ts'
import type { Member } from '../account/data/members.ts'
import { members } from '../account/members.ts'
import { paged, refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import { serverTime } from '../formats.ts'
import { rooms } from '../live/rooms.ts'
import { practiceLog } from '../practice/practice-log.ts'
import { describeLesson, isSignInOpen } from './lessons.ts'
import { classStepOf, day, stageIdOf } from './plan.ts'
import { registrations } from './registrations.ts'
import { coursewareId } from './steps/attending.ts'

const welcome = '欢迎来到课堂，铺好垫子，我们马上开始。'

/** The live classes of activities: their rooms, and the lists of those who teach and inspect them. */
export function activityClasses({ get, post, use, now }: Studio) {
  const book = use(registrations)
  /** She teaches them all. */
  const { coach } = use(members).demo
  /** When the coach signed in, by class. */
  const signedIn = new Map<number, number>()

  // A plan without a class step adds nothing. The index is the place within its own plan, from
  // which describe counts course_index, 1 for the first class.
  const all = () =>
    book.plans().flatMap((plan) => {
      const step = classStepOf(plan)
      return step?.classes.map((held, index) => ({ ...held, plan, step, index })) ?? []
    })
  type Held = ReturnType<typeof all>[number]

  // Ids may come as text or as numbers, hence Number. An unknown one gives undefined, which the
  // offer to the rooms below relies on; the routes use find, which refuses instead.
  const byId = (id: unknown) => all().find((held) => held.id === Number(id))
  const find = (id: unknown) => byId(id) ?? refuse(400, 'NO_CLASS', '课程不存在')
  const attends = (member: Member, { id }: Held) => book.of(member).some(({ attended }) => attended.has(id))

  function describe(held: Held): CoachActivityClass {
    const { id, plan, step, start, end } = held
    const { coach_name, start_time, end_time } = describeLesson(held)
    // A class that is over without a sign-in kept here shows its own start as the time of the
    // check. One that isn't over shows none until the coach signs in.
    const checkedAt = signedIn.get(id) ?? (end < now() ? start : undefined)
    return {
      id: plan.id,
      type: plan.type,
      title: plan.title,
      image_urls: plan.pictures,
      coach_id: held.coachId,
      coach_name,
      stage_id: stageIdOf(plan, step),
      course_id: id,
      course_title: held.title,
      course_index: held.index + 1,
      course_count: step.classes.length,
      course_label: ['直播', `${(end - start) / 60_000}分钟`],
      start_time,
      end_time,
      check_time: checkedAt ? serverTime(checkedAt) : undefined,
      is_course_over: end < now(),
      class_room_id: id,
      courseware_id: coursewareId,
      welcome,
    }
  }

  /** Those to come, the next first; then those that are over, the latest first. */
  function list(query: Record<string, string | undefined>) {
    // The smaller number comes first. A class in two hours counts two hours, one that began
    // yesterday and is over counts 366 days, and one that is running falls below zero and so leads
    // the list. The two groups stay apart as long as no class starts more than a year ahead.
    const order = ({ start, end }: Held) => (end < now() ? 365 * day + now() - start : start - now())
    const found = all().filter(({ plan }) => !query.type || plan.type === Number(query.type))
    return paged(found.sort((a, b) => order(a) - order(b)).map(describe), query)
  }

  // Anyone but the coach gets an empty page here, whereas signing in below is refused.
  get('event/member/activity-user/class-list', ({ member, query }) =>
    member === coach ? list(query) : paged([], query),
  )

  post('event/member/activity-user/coach-check', ({ member, body }) => {
    if (member !== coach) refuse(403, 'FORBIDDEN', '您不是这节课的教练')
    const held = find(body.course_id)
    if (!isSignInOpen(held, now())) refuse(400, 'NOT_NOW', '不在签到时间内')
    // Besides the check time in the lists, this entry decides in add-member that she is not
    // admitted to her own class as a manager. Signing in again replaces the time.
    signedIn.set(held.id, now())
  })

  get('event/member/activity-user/inspector-list', ({ member, query }) =>
    member.isStaff ? list(query) : paged([], query),
  )

  post('event/member/activity-user/add-member', ({ member, body }) => {
    if (!member.isStaff) refuse(403, 'FORBIDDEN', '没有巡课权限')
    const { id } = find(body.course_id)
    // In her own class she stays the coach once she has signed in.
    if (member !== coach || !signedIn.has(id)) use(rooms).admit(id, member, liveRole.MANAGER)
    return { classroom_id: id }
  })

  post('event/member/activity-user/check-room', ({ member, body }) => {
    const { registration } = book.own(member, { ...body, user_id: body.activity_user_id })
    // Keys come in the order in which they were added, so this is the class that joined attended
    // last, or null before the first.
    return { class_room_id: [...registration.attended.keys()].at(-1) ?? null }
  })

  // Returns nothing for a room that is no activity class. Attendance is read when roleOf is
  // called, so a member has a role as soon as the registration holds the class, and undefined
  // before. The coach is tested first and keeps her role even if she has registered herself.
  use(rooms).offer((roomId) => {
    const held = byId(roomId)
    if (!held) return
    const roleOf = (member: Member) => {
      if (member === coach) return liveRole.COACH
      return attends(member, held) ? liveRole.MEMBER : undefined
    }
    return { name: held.title, start: held.start, end: held.end, options: { allow_recording: true }, roleOf }
  })

  // A class enters the log once it has begun, and with its full length whenever the member came:
  // 60 minutes give 3600 seconds.
  use(practiceLog).include((member) =>
    all()
      .filter((held) => held.start <= now() && attends(member, held))
      .map(({ title, start, end }) => ({
        type: 'onlineGroup',
        name: title,
        seconds: (end - start) / 1000,
        status: 'completed',
        startedAt: start,
      })),
  )
}
