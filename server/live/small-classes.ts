import { liveRole, type CourseFee } from '../../src/api/records/rooms.ts'
import { members } from '../account/members.ts'
import { bookings } from '../booking/bookings.ts'
import { classOf } from '../booking/timetable.ts'
import { coaches } from '../coaching/data/coaches.ts'
import type { Studio } from '../core.ts'
import { rooms } from './rooms.ts'

/** A coach is paid for the hour and for each member who pays; the studio confirms it once the class is over. */
export const feeOf = (present: number, onTrial: number, isConfirmed: boolean): CourseFee => ({
  sign_number: present,
  experience_member: onTrial,
  course_fee: (120 + 10 * (present - onTrial)).toFixed(2),
  is_confirmed: isConfirmed,
})

/** The online classes of the timetable. A class and its room have the same id. */
export function smallClasses(studio: Studio) {
  const { inClass } = studio.use(bookings)
  const { demo } = studio.use(members)

  studio.use(rooms).offer((roomId) => {
    const plan = classOf(roomId)
    if (!plan?.online) return
    const signedIn = inClass(plan.id).filter(({ status }) => status === 40)
    const onTrial = signedIn.filter(({ asNew }) => asNew)
    return {
      name: plan.course.name,
      start: plan.start,
      end: plan.end,
      hallId: plan.hall.id,
      roleOf(member) {
        if (member === demo.coach && plan.coach === coaches[0]) return liveRole.COACH
        return signedIn.some((booking) => booking.member === member) ? liveRole.MEMBER : undefined
      },
      isTrial: (member) => onTrial.some((booking) => booking.member === member),
      fee: () => feeOf(signedIn.length, onTrial.length, studio.now() >= plan.end),
    }
  })
}
