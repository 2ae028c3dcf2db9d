/*
 * Keeps what members say about attended classes in memory, one comment to a booking, and answers
 * the requests that write and read them. Comments come in through the create request or through
 * `add`, and are read back by booking for the member or by coach for a class page. The map uses
 * the booking object itself as its key, so a lookup needs the very object that `bookings` hands
 * out.
 */
import type { ClassComment, ClassCommentRequest } from '../../src/api/CourseCommentApi.ts'
import type { CoachComment } from '../../src/api/HallCourseApi.ts'
import { paged, refuse } from '../answers.ts'
import type { Booking } from './booking.ts'
import { bookings } from './bookings.ts'
import type { Studio } from '../core.ts'
import { commentsOn, commentTags } from './data/comments.ts'
import { serverTime } from '../formats.ts'
import { picture } from '../account/members.ts'

/** What members say about a class, once it is over. */
export function appraisals(studio: Studio) {
  const { get, post, now, day } = studio
  const { find, statusOf } = studio.use(bookings)
  const comments = new Map<Booking, ClassComment & { at: number }>()

  get('hall/member/comment-tag/list', () => commentTags)

  get('hall/member/comment/detail', ({ member, query }) =>
    comments.get(find(member, ({ id }) => id === Number(query.course_plan_order_id))),
  )

  post<ClassCommentRequest>('hall/member/comment/create', ({ member, body }) => {
    const booking = find(member, ({ id }) => id === Number(body.course_plan_order_id))
    const score = Number(body.coach_score)
    // Signing in makes a booking 40 before the class is over, so the end is checked as well.
    if (statusOf(booking) !== 40 || now() < booking.plan.end) refuse(422, 'NOT_OVER', '课程结束后才能评价')
    if (comments.has(booking)) refuse(422, 'ALREADY_APPRAISED', '您已评价过该课程')
    // Put the other way round so that NaN, from a missing score, is refused too.
    if (!(score >= 1 && score <= 5)) refuse(422, 'INVALID_SCORE', '请选择评分')
    // Ids that belong to another score are dropped without an error: of 50 and 41, sent with score
    // 5, the test gets one name back.
    const chosen = commentTags.filter(
      ({ id, match_score }) => match_score === score && body.comment_tags?.includes(id),
    )
    comments.set(booking, {
      coach_score: score,
      comment_tags: chosen.map(({ name }) => name),
      content: String(body.content ?? ''),
      reply_content: '',
      reply_at: '',
      at: now(),
    })
    return { success: true }
  })

  /** Everything said about a coach, the latest first; asked for without a size it comes whole. */
  get('hall/course/index/course-plan/get-comments', ({ query }) => {
    const coachId = Number(query.coach_id)
    // A map keeps the order of insertion, so reversing it puts the latest first. A score without
    // text stays out of this list but still counts as an appraisal.
    const own = [...comments]
      .filter(([{ plan }, { content }]) => plan.coach.id === coachId && content?.trim())
      .reverse()
      .map(([{ member }, { content, at }]): CoachComment => ({
        member_id: member.id,
        member_avatar: picture(member.avatar),
        member_name: member.nickname,
        content,
        comment_date: serverTime(at).slice(0, 10),
      }))
    const others = commentsOn(coachId).map(({ id, writer, text, daysAgo }): CoachComment => ({
      member_id: id,
      member_avatar: picture(`avatar/${id}.jpg`),
      member_name: writer,
      content: text,
      comment_date: day(-daysAgo),
    }))
    // The 100 stands before the spread, so that a size in the query replaces it.
    return paged([...own, ...others], { size: 100, ...query })
  })

  return {
    commentOn: (booking: Booking) => comments.get(booking),
    /** Of the classes that the demo begins with. */
    add: (booking: Booking, comment: ClassComment) =>
      void comments.set(booking, { ...comment, at: booking.plan.end }),
  }
}
