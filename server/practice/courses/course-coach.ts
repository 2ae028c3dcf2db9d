import type { CourseCoach } from '../../../src/api/records/courses.ts'
import { coaches } from '../../coaching/data/coaches.ts'

/** The studio's own coaches teach the courses too. */
export function courseCoach(id: number): CourseCoach {
  const coach = coaches.find((one) => one.id === id) ?? coaches[0]
  return { name: coach.name, head_url: `oss://coach/${coach.id}.jpg` }
}
