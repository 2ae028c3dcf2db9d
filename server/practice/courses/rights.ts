import type { UserCourse } from '../../../src/api/records/courses.ts'
import type { Member } from '../../account/data/members.ts'
import type { Studio } from '../../core.ts'
import { serverTime } from '../../formats.ts'
import type { Course, Lesson } from './catalogue.ts'

/** Who may study which course: by its being free, by VIP, or by a right that was bought, claimed or given. */
export function rights({ now, day }: Studio) {
  /** When each ends, in ms, by member and course. */
  const ends = new Map<string, number>()
  const keyOf = (member: Member | undefined, courseId: number) => `${member?.id} ${courseId}`

  const isVip = (member?: Member) => (member?.vip_effective_date ?? '') >= day(0)
  const holds = (member: Member | undefined, { id }: Course) => (ends.get(keyOf(member, id)) ?? 0) >= now()

  return {
    isVip,
    holds,

    /** Without `until` it has no end. A longer right stays. */
    grant(member: Member, courseId: number, until = Infinity) {
      const key = keyOf(member, courseId)
      ends.set(key, Math.max(until, ends.get(key) ?? 0))
    },

    mayStudy: (member: Member | undefined, course: Course, lesson?: Lesson) =>
      course.payType === 0 ||
      !!lesson?.isTrial ||
      (course.payType === 2 && isVip(member)) ||
      holds(member, course),

    /** Also one that has run out. */
    describe(member: Member | undefined, { id }: Course): UserCourse | null {
      const end = ends.get(keyOf(member, id))
      if (!end) return null
      return { course_id: id, effective_time: end === Infinity ? null : serverTime(end) }
    },
  }
}
