import type { ActivityProcess, ActivityStage, FlowEntry } from '../../src/api/records/activities.ts'
import { stageIdOf, type Plan, type Step } from './plan.ts'
import { newRegistration, type Registration } from './registration.ts'
import { quiz } from './steps/answering.ts'
import { attendCamp, attendClass, checkIn, readClock } from './steps/attending.ts'
import { award, review, uploadWork, vote } from './steps/competing.ts'
import type { StepRules, Visit } from './steps/rules.ts'
import { payment, register } from './steps/signing-up.ts'

const nameOf = (plan: Plan, step: Step) => ({
  stage_id: stageIdOf(plan, step),
  type: step.type,
  title: step.title,
})

const group: StepRules<'group'> = {
  endsAt: ({ registration }) => registration.leftGroupAt,
  describe: ({ plan, step }) => ({ actives: step.steps.map((inner) => nameOf(plan, inner)) }),
}

const rules: { [Type in Step['type']]: StepRules<Type> } = {
  register,
  payment,
  check_in: checkIn,
  attend_class: attendClass,
  batch_attend_class: attendCamp,
  read_clock: readClock,
  group,
  upload_work: uploadWork,
  review,
  'work-vote': vote,
  answer: quiz,
  'award-assessment': award,
}

export const rulesOf = (step: Step) => rules[step.type] as StepRules

/** A step that a registration has reached; `endedAt` once it lies behind. */
export type Reached = Visit & { endedAt?: number }

/** The way that a registration has come: each step begins when the one before has ended. The last is current. */
export function wayOf(plan: Plan, registration: Registration, now: number): Reached[] {
  const way: Reached[] = []
  let since = registration.createdAt
  for (const step of plan.steps) {
    const visit = { plan, step, registration, since, now }
    const end = rulesOf(step).endsAt(visit) ?? Infinity
    if (end > now) return [...way, visit]
    since = Math.max(since, end)
    way.push({ ...visit, endedAt: since })
  }
  return way
}

/** The step that a request names, also inside a group; the current one when it names none. */
export function findVisit(way: Reached[], stageId: unknown): Reached | undefined {
  if (!stageId) return way.at(-1)
  return way
    .flatMap((visit) => {
      const inner = visit.step.type === 'group' ? visit.step.steps : []
      return [visit, ...inner.map((step) => ({ ...visit, step }))]
    })
    .find(({ plan, step }) => stageIdOf(plan, step) === Number(stageId))
}

export const describeStage = (visit: Reached): ActivityStage => ({
  ...nameOf(visit.plan, visit.step),
  status: visit.endedAt ? 1 : 0,
  ...rulesOf(visit.step).describe(visit),
})

/** How far somebody has come is no secret: those who vote for a work go by it. */
export const outlineOf = (plan: Plan, way: Reached[]): FlowEntry[] =>
  plan.steps.map((step, index) => ({ ...nameOf(plan, step), status: way[index]?.endedAt ? 1 : 0 }))

/** Every step with all that there is to say of it, also of one that is still to come. */
export function flowOf(plan: Plan, registration: Registration, now: number): ActivityProcess {
  const way = wayOf(plan, registration, now)
  const process = plan.steps.map((step, index) => {
    const info = describeStage(way[index] ?? { plan, step, registration, since: now, now })
    return { ...nameOf(plan, step), status: info.status, info, actives: info.actives }
  })
  const current = way.at(-1)!
  return { process, current: describeStage(current), user_ended: Boolean(current.endedAt) }
}

/** What awaits whoever signs up. */
export const openFlow = (plan: Plan, now: number) =>
  flowOf(plan, newRegistration({ activityId: plan.id, createdAt: Infinity }), now)
