/*
 * Serves a coach's own record to the workbench: the organisations they belong to, their details,
 * and an update of the parts they may edit. The list of organisations is found by member alone;
 * the other two calls go through `inOrg`, which gives both the coach and the organisation of the
 * workbench in use. An update writes straight onto the coach object it gets, and the detail call
 * reads the same fields.
 */
import type { Coach, CoachOrg, IntroductionRequest } from '../../../src/api/records/workbench.ts'
import { picture } from '../../account/members.ts'
import { refuse } from '../../answers.ts'
import { organizations } from '../../booking/data/halls.ts'
import type { Studio } from '../../core.ts'
import { directionNamesOf, privateOrgId, roster } from '../roster.ts'
import { access } from './access.ts'

/** The app offers private courses and their fees where the key holds the brand's name. */
const keyOf = (orgId: number) => (orgId === privateOrgId ? 'lumora-shanghai' : `studio-${orgId}`)

/** A coach's organisations, and what they tell about themselves. */
export function profile({ get, post, use }: Studio) {
  const coaches = use(roster)
  const { inOrg } = use(access)

  // A member who is no coach gets an empty list here, not a refusal.
  get('hall/course/member/coach/orgs', ({ member }): CoachOrg[] =>
    (coaches.of(member)?.orgIds ?? []).map((id) => ({ id, name: organizations[id]!, key: keyOf(id) })),
  )

  get('hall/course/member/coach/detail', (call): Coach => {
    const { coach, orgId } = inOrg(call)
    return {
      id: coach.id,
      platform_coach_id: coach.id,
      organization_id: orgId,
      name: coach.name,
      avatar: picture(coach.avatar),
      mobile: call.member.mobile,
      gender: coach.gender,
      entry_time: coach.joinedAt,
      initial_teaching_year: coach.since,
      class_direction: coach.directionIds,
      class_directions: directionNamesOf(coach).join(','),
      profile: coach.profile,
      display_pics: coach.photos,
      display_pics_url: coach.photos.map(picture),
      certificate_pics: coach.honours,
      certificate_pics_url: coach.honours.map(picture),
    }
  })

  /** What is left out is lost. */
  post<IntroductionRequest>('hall/course/member/coach/update-info', (call) => {
    const { coach } = inOrg(call)
    const { profile, class_direction, display_pics = [], certificate_pics = [] } = call.body
    // This comes before the first write, so a refused update leaves the coach as they were. Five
    // photos pass, a sixth is refused.
    if (display_pics.length > 5 || certificate_pics.length > 3) refuse(400, 'TOO_MANY', '图片数量超出上限')
    coach.profile = String(profile ?? '')
    // Ids may arrive as text: ['3', 4] is kept as [3, 4].
    coach.directionIds = (class_direction ?? []).map(Number)
    coach.photos = display_pics.map(String)
    coach.honours = certificate_pics.map(String)
    return { success: true }
  })
}
