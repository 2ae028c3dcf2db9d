import type { Studio } from '../core.ts'

/** What the app asks of a member who is a coach. */
export function coaches({ get }: Studio) {
  /** Outsiders may apply as coaches. */
  get('platform/index/publish-config/detail', () => ({ coach_publish_range: 'all' }))

  get('event/member/activity-user/coach-info', ({ member }) => (member.isStaff ? { id: member.id } : null))
}
