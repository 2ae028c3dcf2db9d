import { refuse } from '../../answers.ts'
import type { FilmName } from '../../media/library.ts'

export interface Lesson {
  id: number
  /** From 0. */
  index: number
  name: string
  film: FilmName
  seconds: number
  cover: string
  isTrial: boolean
}

/** Whatever can be studied, bought, collected and commented on. All kinds share one range of ids. */
export interface Course {
  id: number
  /** 0 system course, 1 follow-along course, 3 meditation audio. */
  kind: 0 | 1 | 3
  name: string
  /** 0 free, 1 to be bought, 2 for VIP members. */
  payType: number
  /** Cents, and the days that a bought course lasts; without them it has no end. */
  price?: number
  days?: number
  seconds: number
  /** Only system courses have some. */
  lessons: Lesson[]
  /** As lists show it. */
  card: { cover_url?: string; difficulty?: string; [field: string]: unknown }
}

/** The areas of each kind of course `add` theirs; studies, rights, orders and comments serve them all alike. */
export function catalogue() {
  const courses = new Map<number, Course>()

  /** Of any kind, unless one is named. */
  function find(id: unknown, kind?: Course['kind']) {
    const course = courses.get(Number(id))
    return course && course.kind === (kind ?? course.kind)
      ? course
      : refuse(400, 'COURSE_NOT_FOUND', '课程不存在')
  }

  function findLesson(id: unknown) {
    for (const course of courses.values()) {
      const lesson = course.lessons.find((one) => one.id === Number(id))
      if (lesson) return { course, lesson }
    }
    return refuse(400, 'LESSON_NOT_FOUND', '课程小节不存在')
  }

  return {
    add: (course: Course) => void courses.set(course.id, course),
    find,
    findLesson,
    all: () => [...courses.values()],
  }
}
