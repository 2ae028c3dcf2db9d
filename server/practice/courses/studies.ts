import { randomUUID } from 'node:crypto'
import dayjs from 'dayjs'
import type { CreatedStudy, StudyReport } from '../../../src/api/records/studies.ts'
import type { Member } from '../../account/data/members.ts'
import { refuse } from '../../answers.ts'
import type { Studio } from '../../core.ts'
import { serverTime } from '../../formats.ts'
import { practiceLog, type Practice } from '../practice-log.ts'
import type { Course, Lesson } from './catalogue.ts'
import { enrolments, type Enrolment } from './enrolments.ts'
import { rights } from './rights.ts'

/** The demo's films are short, and so is what counts as a practice. */
export const studyRules = { leastSeconds: 15, completeRate: 80, points: 5 }

/** One period of practice with a course, or with one of its lessons. */
export interface Study {
  key: string
  enrolment: Enrolment
  lesson?: Lesson
  startedAt: number
  seconds: number
  position: number
  isComplete: boolean
  isLeft: boolean
}

/** The studies of all members: what they count for, and what the self-discipline log lists of them. */
export function studies(studio: Studio) {
  const { now } = studio
  const { mayStudy } = studio.use(rights)
  const enrolled = studio.use(enrolments)
  const all: Study[] = []

  const of = (member: Member | undefined) => all.filter(({ enrolment }) => enrolment.member === member)
  /** A study that wasn't left can be taken up again until its day is over. */
  const isOpen = (study: Study) => !study.isLeft && dayjs(study.startedAt).isSame(now(), 'day')

  const openOf = (member: Member | undefined, course: Course, lesson?: Lesson) =>
    of(member).find((one) => one.enrolment.course === course && one.lesson === lesson && isOpen(one))

  function stashOf(member: Member | undefined, course: Course, lesson?: Lesson) {
    const study = openOf(member, course, lesson)
    return study?.seconds ? study : undefined
  }

  /** Refuses what the member may not play. */
  function admit(member: Member, course: Course, lesson?: Lesson) {
    if (!mayStudy(member, course, lesson)) {
      refuse(400, 'NO_RIGHT', course.payType === 2 ? '开通VIP后即可练习' : '购买课程后即可练习')
    }
    if (lesson && !lesson.isTrial && enrolled.isLocked(member, course, lesson)) {
      refuse(400, 'LESSON_LOCKED', '完成前一小节后，课程自动解锁')
    }
  }

  /** It takes the place of one that is still open. */
  function open(member: Member, course: Course, lesson?: Lesson, startedAt = now()): Study {
    const enrolment = enrolled.join(member, course, startedAt)
    if (lesson) enrolled.begin(enrolment, lesson)
    const replaced = openOf(member, course, lesson)
    if (replaced) replaced.isLeft = true
    const study = { key: randomUUID(), enrolment, lesson, startedAt, seconds: 0, position: 0 }
    all.push({ ...study, isComplete: false, isLeft: false })
    return all.at(-1)!
  }

  /** Answers the points that it has earned. Reports may overtake each other: the seconds never go down. */
  function report(study: Study, { time, schedule_time }: Partial<StudyReport>): number | undefined {
    if (study.isLeft || !(Number(time) >= study.seconds)) return
    study.seconds = Number(time)
    study.position = Number(schedule_time) || 0
    const length = (study.lesson ?? study.enrolment.course).seconds
    if (study.isComplete || study.seconds < (length * studyRules.completeRate) / 100) return
    study.isComplete = true
    enrolled.complete(study.enrolment, study.lesson)
    study.enrolment.member.points += studyRules.points
    return studyRules.points
  }

  function asPractice(study: Study): Practice {
    const { enrolment, lesson, seconds, startedAt, position } = study
    const { id, name, kind } = enrolment.course
    const unfinished = isOpen(study) ? 'stashed' : 'unfinished'
    return {
      type: ({ 0: 'systemCourse', 1: 'followAlong', 3: 'meditation' } as const)[kind],
      name: lesson ? `${name}-${lesson.name}` : name,
      seconds,
      startedAt,
      status: study.isComplete ? 'completed' : unfinished,
      properties: { [kind === 3 ? 'audio_id' : 'video_id']: id, course_name: name, play_time: position },
    }
  }
  const counts = (study: Study) => study.isComplete || study.seconds >= studyRules.leastSeconds
  studio.use(practiceLog).include((member) => of(member).filter(counts).map(asPractice))

  /** What the member practised last of one kind, for the home tab: state 0 stopped in the middle. */
  function lastOf(member: Member, kind: Course['kind']) {
    const last = of(member).findLast((study) => study.enrolment.course.kind === kind && counts(study))
    if (!last) return []
    const isStashed = isOpen(last)
    const { card } = last.enrolment.course
    return [{ ...card, study_state: isStashed ? 0 : 1, study_time: last.position }]
  }

  return { of, stashOf, admit, open, report, lastOf }
}

export const describeStudy = ({ key, enrolment, startedAt }: Study): CreatedStudy => ({
  study_key: key,
  practice_id: enrolment.id,
  create_time: serverTime(startedAt),
})
