/*
 * Answers for the courses a member has joined and how far each has come. Enrolments hold what was
 * completed and reached, studies hold what was stopped in the middle, and the two are put together
 * here for each lesson. The routes join, list and delete enrolments; `lessonStudy` and `describe`
 * are handed out for other areas to show progress in their own answers.
 */
import type { CoursePractice, LessonStudy } from '../../../src/api/records/courses.ts'
import type { Member } from '../../account/data/members.ts'
import { paged, refuse } from '../../answers.ts'
import type { Studio } from '../../core.ts'
import { serverTime } from '../../formats.ts'
import { catalogue, type Course, type Lesson } from './catalogue.ts'
import { enrolments, type Enrolment } from './enrolments.ts'
import { describeStudy, studies } from './studies.ts'

/** A member's enrolments as the app sees them: joined, listed, left for now, deleted. */
export function practices(studio: Studio) {
  const { post } = studio
  const courses = studio.use(catalogue)
  const enrolled = studio.use(enrolments)
  const { of: studiesOf, stashOf, admit, open } = studio.use(studies)
  const base = 'shortvideo/practice/member'

  function lessonStudy(member: Member | undefined, course: Course, lesson: Lesson): LessonStudy {
    const stash = stashOf(member, course, lesson)
    // Completions come first: a lesson done twice and now stopped at second 40 of a third round
    // answers status 1 with value 2, not status 2 with 40.
    const times = enrolled.find(member, course)?.completions.get(lesson)
    if (times) return { status: 1, value: times }
    return stash ? { status: 2, value: stash.position } : { status: 0, value: 0 }
  }

  // Until a lesson was begun there is no `lastLesson`, and the node and study fields stay
  // undefined.
  const describe = ({ id, member, course, lastLesson, ...enrolment }: Enrolment): CoursePractice => ({
    id,
    course_id: course.id,
    course_name: course.name,
    complete_count: enrolment.completeCount,
    node_num: enrolment.reached,
    node_total: course.lessons.length,
    node_last_id: lastLesson?.id,
    node_last_name: lastLesson?.name,
    study: lastLesson && lessonStudy(member, course, lastLesson),
    create_time: serverTime(enrolment.createdAt),
  })

  post<{ course_id: number; is_study: boolean }>(`${base}/create`, ({ member, body }) => {
    // The first trial lesson goes along to `admit`, which lets anyone in who may play a trial. A
    // course without one passes undefined, and then the member needs access to the course itself.
    const course = courses.find(body.course_id)
    // Who only tries a lesson out joins as well.
    admit(
      member,
      course,
      course.lessons.find(({ isTrial }) => isTrial),
    )
    // Both ways enrol the member, since `open` joins before it starts a study. They differ in the
    // answer: the key of a new study, or the enrolment.
    return body.is_study ? describeStudy(open(member, course)) : describe(enrolled.join(member, course))
  })

  post<{ type: number; page: number; size: number }>(`${base}/list`, ({ member, body }) => {
    // The type may arrive as text, so it is made a number before the comparison. Newest enrolments
    // come first.
    const found = enrolled
      .of(member)
      .filter(({ course }) => course.kind === Number(body.type))
      .sort((a, b) => b.createdAt - a.createdAt)
    // Minutes are rounded up, so a course of 61 seconds says 2 and a short one never says 0.
    const withCourse = (one: Enrolment) => ({
      ...describe(one),
      course: { ...one.course.card, duration: `${Math.ceil(one.course.seconds / 60)}分钟` },
    })
    return paged(found.map(withCourse), body)
  })

  /** The studies have told all there is to know by then. */
  post<{ course_id: number }>(`${base}/leave`, ({ member, body }) => ({
    success: !!enrolled.find(member, courses.find(body.course_id)),
  }))

  post<{ id: number }>(`${base}/delete`, ({ member, body }) => {
    // Searched among the member's own, so the id of someone else's enrolment is refused as not
    // found.
    const enrolment = enrolled.of(member).find(({ id }) => id === Number(body.id))
    if (!enrolment) refuse(400, 'PRACTICE_NOT_FOUND', '练习记录不存在')
    enrolled.remove(enrolment)
    // What was stashed of it goes, too.
    for (const study of studiesOf(member)) if (study.enrolment === enrolment) study.isLeft = true
    // The studies are only marked as left, not removed: the practice log goes by member and still
    // counts them.
    return { success: true }
  })

  return {
    lessonStudy,
    // Answers null for who hasn't joined, and for a viewer without a member.
    describe(member: Member | undefined, course: Course) {
      const enrolment = enrolled.find(member, course)
      return enrolment ? describe(enrolment) : null
    },
  }
}
