import { refuse } from '../answers.ts'
import { bookings } from '../booking/bookings.ts'
import type { Studio } from '../core.ts'
import { classOf } from '../booking/timetable.ts'

const day = 24 * 3600_000

/** The live rooms of online classes. A class and its room have the same id. */
export function rooms(studio: Studio) {
  const { of } = studio.use(bookings)

  /** The chat of a class stays open until the day after it. */
  studio.post<{ room_id: number }>('cloudroom/room/info', ({ body }) => {
    const plan = classOf(body.room_id)
    return plan?.online ? { room_info: { im_group_expires: Math.floor((plan.end + day) / 1000) } } : null
  })

  studio.post<{ room_id: number }>('cloudroom/room/enter', ({ member, token, body }) => {
    const booking = of(member).find(({ plan, status }) => plan.id === Number(body.room_id) && status === 40)
    if (!booking) refuse(400, 'NOT_SIGNED_IN', '请先签到再进入课堂')
    return { user_id: String(member.id), user_sig: token, hall_id: booking.plan.hall.id }
  })
}
