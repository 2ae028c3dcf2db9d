import { liveRole } from '../../src/api/records/rooms.ts'
import { members } from '../account/members.ts'
import { bookings } from '../booking/bookings.ts'
import { classOf } from '../booking/timetable.ts'
import type { Studio } from '../core.ts'
import { rooms } from './rooms.ts'

/** The online classes of the timetable. A class and its room have the same id. */
export function smallClasses(studio: Studio) {
  const { of } = studio.use(bookings)
  const { demo } = studio.use(members)

  studio.use(rooms).offer((roomId) => {
    const plan = classOf(roomId)
    if (!plan?.online) return
    return {
      name: plan.course.name,
      start: plan.start,
      end: plan.end,
      hallId: plan.hall.id,
      roleOf(member) {
        if (of(member).some((one) => one.plan.id === plan.id && one.status === 40)) return liveRole.MEMBER
        return member === demo.coach ? liveRole.COACH : undefined
      },
    }
  })
}
