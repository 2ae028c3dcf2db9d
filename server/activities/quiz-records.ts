/*
 * Reads back what a member has answered in a quiz and takes in appeals. `own` finds the
 * registration that a request means; scores are then computed afresh from its rounds, so none are
 * stored here. Appeals are only remembered in memory, to turn away repeats.
 */
import type { AnswerRecord, AnswerResult, AnswerScore } from '../../src/api/records/activity-quiz.ts'
import type { Member } from '../account/data/members.ts'
import { refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import type { Registration } from './registration.ts'
import { registrations } from './registrations.ts'
import { resultsOf, summariesOf } from './steps/answering.ts'

const totalOf = (registration: Registration) =>
  summariesOf(registration).reduce((sum, { score }) => sum + score, 0)

/** What a member has answered in a quiz, and their appeals against its solutions. */
export function quizRecords({ get, post, use }: Studio) {
  const { own } = use(registrations)
  const appeals = new Set<string>()

  // Rounds count from 1 in requests and from 0 in the array. Round 0, a round not yet played and a
  // missing number all find nothing and are refused.
  function roundOf(member: Member, query: Record<string, unknown>) {
    const { registration } = own(member, query)
    const round = Number(query.round)
    const played = registration.rounds[round - 1] ?? refuse(400, 'NO_ROUND', '没有这一轮的答题记录')
    return { registration, results: resultsOf(played, round), summary: summariesOf(registration)[round - 1] }
  }

  get('event/member/activity-answer/record', ({ member, query }): AnswerRecord => {
    const { registration } = own(member, query)
    return { total: { score: totalOf(registration) }, items: summariesOf(registration) }
  })

  // `total` covers the round asked for, `grade` all rounds together.
  get('event/member/activity-answer/score', ({ member, query }): AnswerScore => {
    const { registration, results, summary } = roundOf(member, query)
    return { items: results, total: summary, grade: totalOf(registration) }
  })

  get('event/member/activity-answer/detail', ({ member, query }): AnswerResult[] => {
    // The step names its activity.
    const activity_id = Math.floor(Number(query.stage_id) / 100)
    // Stage 701 gives activity 7. The computed id overrides one in the query and is also put on
    // each result.
    return roundOf(member, { ...query, activity_id }).results.map((result) => ({ ...result, activity_id }))
  })

  post('event/member/activity-answer/apply', ({ member, body }) => {
    const { registration } = own(member, { activity_id: body.activity_id, user_id: body.activity_user_id })
    if (!body.solution || !body.apply_reason) refuse(400, 'INCOMPLETE_APPEAL', '请填写纠错答案和申诉理由')
    // One appeal per question and registration; the same question may be appealed by another
    // member. It is entered only after the checks have passed, so an incomplete appeal can be sent
    // again.
    const appeal = `${registration.id}/${body.question_id}`
    if (appeals.has(appeal)) refuse(400, 'APPEALED', '该题已提交过申诉，请等待处理')
    appeals.add(appeal)
  })
}
