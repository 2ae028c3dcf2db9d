import type { ActivityStage } from '../../../src/api/records/activities.ts'
import type { Plan, Step, StepOf } from '../plan.ts'
import type { Registration } from '../registration.ts'

/** One registration at one step, which it reached at `since`. */
export interface Visit<At = Step> {
  plan: Plan
  step: At
  registration: Registration
  since: number
  now: number
}

/** How one kind of step goes. */
export interface StepRules<Type = Step['type']> {
  /** When the member finished it or will have; nothing while that is still up to somebody. */
  endsAt(visit: Visit<StepOf<Type>>): number | undefined
  describe(visit: Visit<StepOf<Type>>): Partial<ActivityStage>
  /** What the member does in it. */
  handle?(visit: Visit<StepOf<Type>>, body: Record<string, unknown>): void
}
