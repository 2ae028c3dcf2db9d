import { refuse } from '../../answers.ts'
import type { Call, Studio } from '../../core.ts'
import { privateOrgId, roster } from '../roster.ts'

export type Asking = Pick<Call<unknown>, 'member' | 'query'>

/** Who asks in a workbench, and for which organisation. No id in a request says who the coach is. */
export function access({ use }: Studio) {
  const coaches = use(roster)

  const coachOf = ({ member }: Asking) => coaches.of(member) ?? refuse(400, 'NOT_A_COACH', '您还不是教练')

  function inOrg(call: Asking) {
    const coach = coachOf(call)
    const orgId = Number(call.query.org_id)
    if (!coach.orgIds.includes(orgId)) refuse(400, 'NOT_IN_ORG', '您不是该组织的教练')
    return { coach, orgId }
  }

  /** For what only the organisation that sells private classes has: courses, venues and fees. */
  function privateCoachOf(call: Asking) {
    const { coach, orgId } = inOrg(call)
    return orgId === privateOrgId ? coach : refuse(400, 'NO_PRIVATE_CLASSES', '该组织未开通私教课')
  }

  return { coachOf, inOrg, privateCoachOf }
}
