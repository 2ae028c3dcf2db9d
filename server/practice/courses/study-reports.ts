/*
 * Takes what players send while a course or lesson is played. A player may ask for a stashed
 * study, creates one otherwise, then uploads its time under the study's key until it leaves or
 * finishes. All counting is done by `report` in the studies; the routes find the study, compare
 * the lock of the next lesson and mark the study as left. Since `report` ignores a study that was
 * left, the last report has to come before that mark.
 */
import type {
  LeaveAnswer,
  StashedStudy,
  StudyConfig,
  StudyLeave,
  StudyReport,
  StudySession,
  UploadAnswer,
} from '../../../src/api/records/studies.ts'
import type { Member } from '../../account/data/members.ts'
import { refuse } from '../../answers.ts'
import type { Studio } from '../../core.ts'
import { catalogue } from './catalogue.ts'
import { enrolments } from './enrolments.ts'
import { describeStudy, studies, studyRules, type Study } from './studies.ts'

/** What the players send: a study is created or taken up, reported on, and left. */
export function studyReports(studio: Studio) {
  const { get, post } = studio
  const courses = studio.use(catalogue)
  const { isLocked } = studio.use(enrolments)
  const { of, stashOf, admit, open, report } = studio.use(studies)
  const base = 'shortvideo/study/member'

  // A lesson's id decides alone, and its course follows from it. Without one the study is of the
  // whole course.
  const contentOf = ({ course_id, course_node_id }: Partial<StudySession>) =>
    course_node_id
      ? courses.findLesson(course_node_id)
      : { course: courses.find(course_id), lesson: undefined }

  // Looks only at the member's own studies, so a key of someone else's is refused like an unknown
  // one.
  const studyOf = (member: Member, key?: string) =>
    of(member).find((study) => study.key === key) ?? refuse(400, 'STUDY_NOT_FOUND', '学习记录不存在')

  // False for the study of a whole course and for the last lesson, as neither has a next one.
  function isNextOpen({ enrolment: { member, course }, lesson }: Study) {
    const next = lesson && course.lessons[lesson.index + 1]
    return !!next && !isLocked(member, course, next)
  }

  // The app is told minutes, so 15 seconds go out as 0.25.
  get('shortvideo/config/info', (): StudyConfig => ({
    practice_push_time: studyRules.leastSeconds / 60,
    study_complete_rate: studyRules.completeRate,
  }))

  post<StudySession>(`${base}/stash`, ({ member, body }): StashedStudy => {
    const { course, lesson } = contentOf(body)
    const study = stashOf(member, course, lesson)
    // Nothing can be taken up if there is no open study from today or if no time was reported for
    // it yet.
    if (!study) return {}
    const { key, enrolment, seconds, position } = study
    return { practice_id: enrolment.id, study_key: key, time: seconds, schedule_time: position }
  })

  post<StudySession>(`${base}/create`, ({ member, body }) => {
    const { course, lesson } = contentOf(body)
    // Has to come before `open`, which joins the member and closes an earlier open study of the
    // same content; a refusal must leave both alone.
    admit(member, course, lesson)
    return describeStudy(open(member, course, lesson))
  })

  // Players report before their study is open, too.
  post<StudySession & StudyReport>(`${base}/upload`, ({ member, body }): UploadAnswer => {
    if (!body.study_key) return {}
    const study = studyOf(member, body.study_key)
    // Read before the report, which may complete the lesson and so unlock the next. Only the
    // upload that brings the change carries the message.
    const wasOpen = isNextOpen(study)
    // Has a value only for the report that completes the study: a lesson of 60 seconds needs 48,
    // which is 80 percent, and later reports earn nothing.
    const score = report(study, body)
    return { score, unlock_message: !wasOpen && isNextOpen(study) ? '已解锁下一节' : undefined }
  })

  post<StudyLeave>(`${base}/leave`, ({ member, body }): LeaveAnswer => {
    if (!body.study_key) return {}
    const study = studyOf(member, body.study_key)
    const score = report(study, body)
    const unlock = isNextOpen(study)
    // With `is_messge` set, an unfinished study that opens nothing stays open, so the player can
    // go on with it. The answer has no score because an incomplete study has earned none.
    if (body.is_messge && !unlock && !study.isComplete) return { message: 'error', unlock }
    study.isLeft = true
    return { score, message: 'success', unlock }
  })

  post<StudySession & StudyReport>(`${base}/finish`, ({ member, body }) => {
    // Unlike upload and leave, a missing key is refused here, as no study matches it.
    const study = studyOf(member, body.study_key)
    const score = report(study, body)
    study.isLeft = true
    return { success: true, score }
  })

  /** Demo only: the member's studies as the studio has them, for journeys to check. */
  get('demo/studies', ({ member }) =>
    of(member).map(({ enrolment, lesson, seconds, position, isComplete, isLeft }) => ({
      id: (lesson ?? enrolment.course).id,
      seconds,
      position,
      isComplete,
      isLeft,
    })),
  )
}
