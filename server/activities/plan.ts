import type { FormField } from '../../src/api/records/activity-forms.ts'
import type { WorkOptions, WorkSet } from '../../src/api/records/activity-works.ts'

/** From one moment to another, in ms. */
export type Span = [from: number, to: number]

/** An activity as its organisers have set it up. */
export interface Plan {
  id: number
  title: string
  /** 1 at a place, 2 an online open class, 3 an online training camp. */
  type: 1 | 2 | 3
  isCompetition?: boolean
  isPaused?: boolean
  pictures: string[]
  description: string
  /** Paragraphs below a heading each. */
  detail: Record<string, string>
  address?: string
  signup: Span
  held: Span
  places?: number
  /** Signed up, besides the registrations that this server keeps. */
  others: number
  /** Lets its holder sign up late. */
  invitation?: string
  /** By which the works are put on show. */
  categories?: string[]
  /** No kind of step stands twice in a flow. */
  steps: Step[]
}

export interface LiveClass {
  /** Also that of its room. */
  id: number
  title: string
  coachId: number
  start: number
  end: number
  notice?: string
}

export type Step = { title: string } & (
  | { type: 'register'; form?: FormField[]; branch?: FormField }
  | { type: 'payment'; cents: number; refundHours: number }
  | { type: 'check_in'; by: 'click' | 'scan_code' | 'show_code' }
  | { type: 'attend_class'; classes: [LiveClass] }
  | { type: 'batch_attend_class'; classes: LiveClass[] }
  | { type: 'read_clock'; days: number }
  | { type: 'group'; steps: Step[] }
  | { type: 'upload_work'; set: WorkSet; options: WorkOptions }
  | { type: 'review'; method: 'score' | 'pass' }
  | { type: 'work-vote' }
  | { type: 'answer'; rounds: number; seconds: number }
  | { type: 'award-assessment'; prize: string }
)
export type StepOf<Type> = Extract<Step, { type: Type }>

const allSteps = ({ steps }: Plan) =>
  steps.flatMap((step) => (step.type === 'group' ? [step, ...step.steps] : [step]))

/** The plan's step of a kind, also inside a group. */
export const stepOf = <Type extends Step['type']>(plan: Plan, type: Type) =>
  allSteps(plan).find((step): step is StepOf<Type> => step.type === type)

/** The third step of activity 6 is stage 603. */
export const stageIdOf = (plan: Plan, step: Step) => plan.id * 100 + allSteps(plan).indexOf(step) + 1

export const classStepOf = (plan: Plan) => stepOf(plan, 'attend_class') ?? stepOf(plan, 'batch_attend_class')

export const minute = 60_000
export const hour = 60 * minute
export const day = 24 * hour
