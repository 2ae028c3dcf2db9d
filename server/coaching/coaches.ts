import type { CoachOrg } from '../../src/api/CoachApi.ts'
import type { Studio } from '../core.ts'
import { organizations } from '../booking/data/halls.ts'

/** What the app asks of a member who is a coach. */
export function coaches({ get }: Studio) {
  /** Outsiders may apply as coaches. */
  get('platform/index/publish-config/detail', () => ({ coach_publish_range: 'all' }))

  get('hall/course/member/coach/orgs', ({ member }): CoachOrg[] =>
    member.isStaff
      ? Object.entries(organizations).map(([id, name]) => ({ id: Number(id), name, key: `org-${id}` }))
      : [],
  )

  get('event/member/activity-user/coach-info', ({ member }) => (member.isStaff ? { id: member.id } : null))
}
