import type { Activity } from '../../src/api/ActivityApi.ts'
import { paged } from '../answers.ts'
import type { Studio } from '../core.ts'
import { activityRows } from './data/activities.ts'

/** What the studio invites its members to. */
export function activities({ get, day }: Studio) {
  get('event/activity/index', ({ query }) =>
    paged<Activity>(
      activityRows.map(({ title, type, address, signup, held }, index) => ({
        id: index + 1,
        title,
        type,
        status: 11,
        image_urls: [1, 2, 3].map((number) => `oss://activity/${index + 1}-${index + number}.jpg`),
        signup_start_time: day(signup[0], '09:00'),
        signup_end_time: day(signup[1], '20:00'),
        participation_start_time: day(held[0], '08:30'),
        start_time: day(held[0], '08:30'),
        end_time: day(held[1], '17:00'),
        address,
      })),
      query,
    ),
  )
}
