import type { Member } from '../../account/data/members.ts'
import type { Studio } from '../../core.ts'
import type { Course, Lesson } from './catalogue.ts'
import { rights } from './rights.ts'

/** A member's enrolment in a course. */
export interface Enrolment {
  id: number
  member: Member
  course: Course
  createdAt: number
  /** How often each lesson was completed, and the whole course. */
  completions: Map<Lesson, number>
  completeCount: number
  /** Lessons completed in the current run. */
  reached: number
  lastLesson?: Lesson
}

/** Who practises which course, and how far its lessons have opened for them. */
export function enrolments(studio: Studio) {
  const { mayStudy } = studio.use(rights)
  const all = new Set<Enrolment>()
  let lastId = 3000

  const of = (member: Member | undefined) => [...all].filter((one) => one.member === member)
  const find = (member: Member | undefined, course: Course) => of(member).find((one) => one.course === course)

  function join(member: Member, course: Course, createdAt = studio.now()): Enrolment {
    const enrolment = find(member, course) ?? {
      id: ++lastId,
      member,
      course,
      createdAt,
      completions: new Map(),
      completeCount: 0,
      reached: 0,
    }
    all.add(enrolment)
    return enrolment
  }

  /** Who has been through a course and takes it up again begins another run. */
  function begin(enrolment: Enrolment, lesson: Lesson) {
    enrolment.lastLesson = lesson
    if (enrolment.reached === enrolment.course.lessons.length) enrolment.reached = 0
  }

  function complete(enrolment: Enrolment, lesson?: Lesson) {
    if (lesson) {
      enrolment.completions.set(lesson, (enrolment.completions.get(lesson) ?? 0) + 1)
      if (lesson.index !== enrolment.reached) return
      enrolment.reached++
    }
    if (enrolment.reached === enrolment.course.lessons.length) enrolment.completeCount++
  }

  /** A lesson opens once the one before it has been completed. */
  function isLocked(member: Member | undefined, course: Course, lesson: Lesson) {
    const before = course.lessons[lesson.index - 1]
    const isReached = !before || !!find(member, course)?.completions.has(before)
    return !isReached || !mayStudy(member, course, lesson)
  }

  return { of, find, join, begin, complete, isLocked, remove: (one: Enrolment) => void all.delete(one) }
}
