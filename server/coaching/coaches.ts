import type { CoachOrg } from '../../src/api/CoachApi.ts'
import type { PrivateCoach } from '../../src/api/PrivateCourseApi.ts'
import { paged } from '../answers.ts'
import type { Studio } from '../core.ts'
import { coaches as all } from './data/coaches.ts'
import { organizations } from '../booking/data/halls.ts'

/** Coaches who give private classes, and what the app asks of a member who is one. */
export function coaches({ get }: Studio) {
  /** Outsiders may apply as coaches. */
  get('platform/index/publish-config/detail', () => ({ coach_publish_range: 'all' }))

  get('hall/course/member/coach/orgs', ({ member }): CoachOrg[] =>
    member.isStaff
      ? Object.entries(organizations).map(([id, name]) => ({ id: Number(id), name, key: `org-${id}` }))
      : [],
  )

  get('event/member/activity-user/coach-info', ({ member }) => (member.isStaff ? { id: member.id } : null))

  get('hall/course/index/coach/private-coach', ({ query }) => {
    const weekday = new Date(`${query.date ?? ''}T12:00`).getDay()
    // Everybody has a day off, and not the same one in every studio.
    const working = all.filter(({ id }) => (id + Number(query.hall_id)) % 7 !== weekday)
    return paged(
      working.map(({ id, name, years, direction, description }): PrivateCoach => ({
        coach_id: id,
        coach_name: name,
        avatar: `oss://coach/${id}.jpg`,
        teaching_year: years,
        class_direction: direction,
        profile: description,
      })),
      query,
    )
  })
}
