/*
 * Shows the works of a competition and takes votes on them. Each request gathers the works of all
 * standing registrations anew and joins each to its author's progress, which decides whether the
 * work is on show, open to votes or marked with an award. A vote is pushed onto the stored work
 * itself, so the next request counts it; nothing else here changes state.
 */
import type {
  ActivityWork,
  ShownWork,
  VoteDetail,
  WorkCategory,
} from '../../src/api/records/activity-works.ts'
import { paged, refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import { wayOf } from './flow.ts'
import { stepOf, type Plan } from './plan.ts'
import type { Work } from './registration.ts'
import { registrations } from './registrations.ts'
import { describeWork } from './steps/competing.ts'

const votesEach = 3

/**
 * The other votes count towards totals and ranking, but carry no member and so use up nobody's
 * allowance.
 */
const votesOf = ({ otherVotes = 0, votes }: Work) => otherVotes + votes.length

/** The works of a competition as everybody sees them, and the votes on them. */
export function works({ get, post, use, now }: Studio) {
  const book = use(registrations)

  /** Each with where its author stands. */
  const entriesOf = (plan: Plan) =>
    book.in(plan).flatMap((registration) => {
      const way = wayOf(plan, registration, now())
      // Finds nothing for a step that the author hasn't come to. One that is found may still be
      // going on, so callers look at `endedAt` as well.
      const reached = (type: string) => way.find(({ step }) => step.type === type)
      return registration.works.map((work) => ({ plan, work, registration, reached }))
    })
  type Entry = ReturnType<typeof entriesOf>[number]

  // Works of cancelled registrations aren't among the entries, so asking for one is refused as if
  // it didn't exist.
  const find = (activityId: unknown, workId: unknown) =>
    entriesOf(book.planOf(activityId)).find(({ work }) => work.id === Number(workId)) ??
    refuse(400, 'NO_WORK', '作品不存在')

  function describe({ plan, work, registration, reached }: Entry): ActivityWork {
    const described = describeWork(work, registration)
    if (reached('award-assessment')?.endedAt) {
      // `describeWork` builds this list afresh, so adding to it leaves the member's stored answers
      // alone.
      described.signup_info?.push({ key: 'award_level', value: stepOf(plan, 'award-assessment')?.prize })
    }
    return described
  }

  get('event/activity/work-detail', ({ query, viewer }): ActivityWork => {
    const entry = find(query.activity_id, query.id)
    // Only the author gets the extra fields back; everybody else receives an empty list.
    const fields = entry.registration.member.id === viewer?.id ? Object.entries(entry.work.fields) : []
    return { ...describe(entry), fields: fields.map(([name, value]) => ({ name, value })) }
  })

  get('event/activity/work-category', ({ query }): WorkCategory[] | undefined =>
    book.planOf(query.activity_id).categories?.map((name, index) => ({ id: index + 1, name })),
  )

  /** A work is on show once it has passed the review. */
  get('event/activity/work-show', ({ query }) => {
    // Categories are stored from 0 but asked for from 1: a stored 1 matches a request for 2. A
    // work without a category counts as in the first.
    const isAsked = ({ category = 0 }: Work) =>
      !query.category_id || category + 1 === Number(query.category_id)
    // Each entry of `signup_info` is also copied onto the work under its own key, so a school can
    // be read as `school` directly.
    const shown = entriesOf(book.planOf(query.activity_id))
      .filter(({ work, reached }) => reached('review')?.endedAt && isAsked(work))
      .map(describe)
      .map((work): ShownWork => ({
        ...work,
        ...Object.fromEntries(work.signup_info?.map(({ key, value }) => [key, value]) ?? []),
      }))
    return paged(shown, query)
  })

  get('event/member/activity/vote-detail', (call): VoteDetail => {
    // Only members see the votes.
    void call.member
    const entry = find(call.query.activity_id, call.query.work_id)
    const votes = votesOf(entry.work)
    // Only works with strictly more votes are ahead, so equals share a place: 9, 7, 7 and 4 votes
    // rank 1, 2, 2 and 4. Works that aren't on show yet count too.
    const ahead = entriesOf(entry.plan).filter(({ work }) => votesOf(work) > votes)
    const isResult = Boolean(entry.reached('work-vote')?.endedAt)
    return { votes, ranking: ahead.length + 1, isResult, info: describe(entry) }
  })

  post('comp/member/activity-user/vote', ({ member, body }) => {
    const { plan, work, reached } = find(body.activity_id, body.work_id)
    const vote = reached('work-vote')
    // The author's own progress decides, so works in one activity can open and close at different
    // times.
    if (!vote || vote.endedAt) refuse(400, 'VOTE_CLOSED', '该作品不在投票时间内')
    // The allowance covers the whole activity, and several votes may go to the same work.
    const cast = entriesOf(plan)
      .flatMap((entry) => entry.work.votes)
      .filter(({ memberId }) => memberId === member.id).length
    if (cast >= votesEach) refuse(400, 'NO_VOTES', '您的票已经投完了')
    work.votes.push({ memberId: member.id, at: now() })
    // `cast` was counted before this vote, hence the extra one: after a second vote, 3 - 1 - 1
    // leaves 1.
    return { remaining: votesEach - cast - 1 }
  })
}
