import { refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import { activityPlans } from './data/activities.ts'
import { demoRegistrations } from './data/registrations.ts'
import { hour, minute, stepOf, type Plan, type Span } from './plan.ts'
import { newRegistration, type Participant, type Registration } from './registration.ts'
import { members } from '../account/members.ts'

/** The activities as they stand today, and who has signed up for them. */
export function registrations(studio: Studio) {
  const { now, day } = studio
  const all: Registration[] = []

  // Something is always about to begin: when that hour is over, the next begins twenty minutes later.
  const firstStart = Math.floor(now() / (5 * minute)) * 5 * minute + 20 * minute
  function soon(): Span {
    const period = hour + 20 * minute
    const start = firstStart + Math.floor((now() - firstStart + 20 * minute) / period) * period
    return [start, start + hour]
  }
  const at = (days: number, time: string) => new Date(day(days, time).replace(' ', 'T')).getTime()
  const plans = () => activityPlans({ at, soon: soon() })

  const planOf = (id: unknown) =>
    plans().find((plan) => plan.id === Number(id)) ?? refuse(400, 'ACTIVITY_NOT_FOUND', '活动不存在')

  function add(plan: Plan, member: Participant, some: Partial<Registration> = {}): Registration {
    const id = 501 + all.length
    const fee = stepOf(plan, 'payment')
    const registration = newRegistration({
      id,
      activityId: plan.id,
      member,
      createdAt: now(),
      order: fee && { id: 2_600_000 + id, cents: fee.cents, refunds: [] },
      ...some,
    })
    all.push(registration)
    return registration
  }

  const standing = () => all.filter(({ isCancelled }) => !isCancelled)
  const of = (member: Participant) => standing().filter((one) => one.member.id === member.id)

  /** The member's own registration that a request names; without a name, that for the activity. */
  function own(member: Participant, { activity_id, user_id }: { activity_id?: unknown; user_id?: unknown }) {
    const registration =
      of(member).find(
        ({ id, activityId }) =>
          (!user_id || id === Number(user_id)) && (!activity_id || activityId === Number(activity_id)),
      ) ?? refuse(400, 'NOT_REGISTERED', '报名记录不存在')
    return { registration, plan: planOf(registration.activityId) }
  }

  demoRegistrations({
    people: studio.use(members).demo,
    at,
    day,
    add: (activityId, member, some) => add(planOf(activityId), member, some),
  })

  return {
    plans,
    planOf,
    add,
    of,
    own,
    /** Those that were cancelled too. */
    all,
    in: (plan: Plan) => standing().filter(({ activityId }) => activityId === plan.id),
  }
}
