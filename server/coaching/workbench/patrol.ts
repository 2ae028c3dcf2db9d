/*
 * Lists online classes for staff and admits them to the rooms as managers. The classes come from
 * the timetable, and `isOver` decides both where a class stands in the list and whether its own
 * coach is turned away from this entrance.
 */
import { liveRole } from '../../../src/api/records/rooms.ts'
import type { ManagerCoursePlan } from '../../../src/api/records/workbench.ts'
import { paged, refuse } from '../../answers.ts'
import { classes } from '../../booking/classes.ts'
import { hallOfKind } from '../../booking/data/halls.ts'
import { classesOn, type ScheduledClass } from '../../booking/timetable.ts'
import type { Studio } from '../../core.ts'
import { rooms } from '../../live/rooms.ts'
import { roster } from '../roster.ts'
import { taughtClasses } from './taught-classes.ts'

/** The online small classes that a manager may look in on. */
export function patrol({ post, use, now, day }: Studio) {
  const timetable = use(classes)
  const taught = use(taughtClasses)
  const coaches = use(roster)
  const { admit } = use(rooms)

  const isOver = ({ end }: ScheduledClass) => now() >= end

  function describe(plan: ScheduledClass): ManagerCoursePlan {
    // The fields after the spread win over those that `taught.describe` gives.
    return { ...taught.describe(plan), type: null, course_plan_id: plan.id, course_label: plan.course.labels }
  }

  /** The next few classes; then those that have been since yesterday, the latest first. */
  post('hall/course/member/manager-course-plan/list', ({ member, body }) => {
    // Others get an empty list here, while entering a room is refused outright.
    const days = member.isStaff ? [-1, 0, 1] : []
    const all = days.flatMap((offset) => classesOn(hallOfKind.online, day(offset), now()))
    // A class in progress counts among the six, since only its end makes it over. Finished classes
    // have no such limit.
    const ordered = [...all.filter((plan) => !isOver(plan)).slice(0, 6), ...all.filter(isOver).reverse()]
    return paged(ordered.map(describe), body)
  })

  post('hall/course/member/manager-course-plan/enter-room', ({ member, body }) => {
    if (!member.isStaff) refuse(400, 'FORBIDDEN', '没有巡课权限')
    const plan = timetable.find(body.course_plan_id)
    if (!plan.online) refuse(400, 'ROOM_NOT_FOUND', '课堂不存在')
    // Staff who teach the class themselves can come in as managers only once it has ended.
    if (coaches.of(member)?.id === plan.coach.id && !isOver(plan)) {
      const errCode = 'member go in from the class entrance'
      refuse(422, 'OWN_CLASS', '您是这节课的教练，请从教练课表进入课堂', { errCode })
    }
    admit(plan.room.id, member, liveRole.MANAGER)
    return { classroom_id: plan.room.id }
  })
}
