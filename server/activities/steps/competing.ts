/*
 * Takes a competition entry through upload, review, voting and award. Works are kept on the
 * registration, where only the upload step's handler here writes them; the later steps have no
 * handler and derive their end and outcome from `since`, the votes cast and the delays in `pace`.
 * Each step that lists works describes them through the same function, so they look alike
 * throughout.
 */
import type { FormValues } from '../../../src/api/records/activity-forms.ts'
import type { ActivityWork } from '../../../src/api/records/activity-works.ts'
import { picture } from '../../account/members.ts'
import { refuse } from '../../answers.ts'
import type { StepOf } from '../plan.ts'
import type { Registration, Work } from '../registration.ts'
import { certificateOf } from './attending.ts'
import type { StepRules } from './rules.ts'

/** Demo only: what takes the organisers weeks takes so many ms. */
const pace = { timeToChange: 45_000, review: 3000, voteAfterFirst: 4000, award: 1000 }

/**
 * Work 5010 in activity 7 gets the number LM0705010, the ids being padded to two and five digits;
 * longer ids aren't cut.
 */
export const describeWork = (
  work: Work,
  { id, activityId, member, answers }: Registration,
): ActivityWork => ({
  id: work.id,
  no: `LM${String(activityId).padStart(2, '0')}${String(work.id).padStart(5, '0')}`,
  title: work.title,
  type: work.type,
  content: work.content,
  modify_times: work.changes,
  activity_id: activityId,
  activity_user_id: id,
  user_name: member.nickname,
  avatar_url: picture(member.avatar),
  // Works are seen by everybody: the rest of what a member signed up with is not.
  signup_info: answers
    .filter(({ key }) => key === 'school' || key === 'instructor')
    .map(({ key, value }) => ({ key, value: String(value ?? '') })),
})

const ownWorks = (registration: Registration) =>
  registration.works.map((work) => describeWork(work, registration))

/** A new file comes by its path; one that the work holds already, by its name alone. */
function addressesOf(sent: unknown, held: unknown): string[] {
  const before = [held ?? []].flat().map(String)
  return [sent ?? []].flat().map((path) => {
    const index = before.findIndex((address) => address.endsWith(`/${path}`))
    return index < 0 ? `oss://${path}` : before.splice(index, 1)[0]!
  })
}

function readWork({ set, options }: StepOf<'upload_work'>, body: Record<string, unknown>, old?: Work) {
  const title = String(body.title ?? '').trim()
  // An empty array turns into an empty string, so a list without files is refused like missing
  // content.
  if (!title || !String(body.content ?? '')) refuse(400, 'INCOMPLETE_WORK', '请填写作品名称和内容')
  const type = set.work_type ?? 'file'
  const content = type === 'article' ? String(body.content) : addressesOf(body.content, old?.content)
  if (Array.isArray(content) && content.length > (options.content_num_max ?? 1)) {
    refuse(400, 'TOO_MANY_FILES', '文件数量超过限制')
  }

  // A copy, because file fields are rewritten below and the request's body should stay as it was
  // sent.
  const fields = { ...(body.fields as FormValues | undefined) }
  for (const { name, type, required } of set.fields ?? []) {
    if (required && !fields[name]) refuse(400, 'FIELD_REQUIRED', `${name}不能为空`)
    // A file field holds one address, so only the first file sent is kept.
    if (type === 'file' && fields[name]) fields[name] = addressesOf(fields[name], old?.fields[name])[0]
  }
  return { title, type, content, fields }
}

export const uploadWork: StepRules<'upload_work'> = {
  // Counted from the latest save among all works, so each upload or change in time gives the
  // member the full period again.
  endsAt: ({ registration: { works } }) =>
    works.length ? Math.max(...works.map(({ savedAt }) => savedAt)) + pace.timeToChange : undefined,
  describe: ({ step, registration }) => ({
    works: ownWorks(registration),
    work_set: step.set,
    work_options: step.options,
  }),
  handle(visit, body) {
    const { step, registration, now } = visit
    const { id, works } = registration
    // What comes after the end takes nobody back to this step.
    const end = uploadWork.endsAt(visit) ?? Infinity
    // Subtracting the period gives back the latest save so far. With that at 100,000 ms the step
    // ends at 145,000; a change at 200,000 is dated 100,000, and the end stays put.
    const savedAt = end < now ? end - pace.timeToChange : now
    if (!body.work_id) {
      if (works.length >= (step.options.max_works ?? 1)) refuse(400, 'TOO_MANY_WORKS', '作品数量已达上限')
      // Registration 501 numbers its works 5010, 5011 and so on, which keeps ids apart for up to
      // ten works each.
      works.push({ ...readWork(step, body), id: id * 10 + works.length, savedAt, changes: 0, votes: [] })
      return
    }
    const work = works.find((one) => one.id === Number(body.work_id)) ?? refuse(400, 'NO_WORK', '作品不存在')
    if (work.changes >= (step.options.max_modify_times ?? 0)) refuse(400, 'NO_CHANGES', '修改次数已用完')
    // The body is read in full before anything is assigned, so a refused change leaves the work
    // untouched. Its id and votes survive a change.
    Object.assign(work, readWork(step, body, work), { savedAt, changes: work.changes + 1 })
  },
}

/**
 * The mark comes from the work's id, so it is the same at every request and lies between 86 and
 * 96: work 5010 leaves 5 when divided by 11 and gets 91.00.
 */
export const review: StepRules<'review'> = {
  endsAt: ({ since }) => since + pace.review,
  describe: ({ step, registration, since, now }) => ({
    options: { show_result: 'comment', review_method: step.method },
    works: ownWorks(registration).map((work) =>
      now < since + pace.review
        ? { ...work, result: null }
        : {
            ...work,
            result: `${86 + (work.id % 11)}.00`,
            pass: true,
            comments: '真诚而具体，看得见日常里的练习。',
          },
    ),
  }),
}

export const vote: StepRules<'work-vote'> = {
  endsAt({ registration }) {
    // The earliest vote on any of the member's works starts the countdown for all of them; without
    // a vote, the step stays open.
    const times = registration.works.flatMap(({ votes }) => votes.map(({ at }) => at))
    return times.length ? Math.min(...times) + pace.voteAfterFirst : undefined
  },
  describe: ({ registration }) => ({ works: ownWorks(registration) }),
}

export const award: StepRules<'award-assessment'> = {
  endsAt: ({ since }) => since + pace.award,
  describe: ({ step, registration, since, now }) =>
    now < since + pace.award
      ? {}
      : { prize: { id: registration.id, prize_title: step.prize, file_path: certificateOf(registration) } },
}
