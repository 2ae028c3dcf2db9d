/*
 * Signs members in to booked classes and lists what they can sign in to. A studio's code leads to
 * a hall and its list of classes; a member's code leads to one booking, kept in a map that lives
 * as long as this studio object. The in-app route ends in `attend`, which is also returned, so
 * that other areas sign in under the same rules.
 */
import type { ToSignList } from '../../src/api/BookingApi.ts'
import { refuse } from '../answers.ts'
import { itemId, type Booking } from './booking.ts'
import { bookings, cancelUntil } from './bookings.ts'
import { classes } from './classes.ts'
import type { Studio } from '../core.ts'
import { wallCodes } from '../wall-codes.ts'
import { halls, isOnline } from './data/halls.ts'

/** Coming to a class: by the studio's code, by the member's own code that a coach scans, or in the app. */
export function signIn(studio: Studio) {
  const { get, post, now, day } = studio
  const { of, find, statusOf } = studio.use(bookings)
  const timetable = studio.use(classes)
  const memberCodes = new Map<string, Booking>()
  const studioCodes = halls
    .filter(({ id }) => !isOnline(id))
    .map((hall) => ({ code: String(1000 + hall.id), hall }))

  // Compares text with text: the hall with id 2 has the code '1002'.
  const hallWithCode = (scanned?: string) =>
    studioCodes.find(({ code }) => code === scanned)?.hall ??
    refuse(400, 'SIGN_CODE_NOT_FOUND', '签到码无效，请扫描门店的签到二维码')

  /** Opens when a booking can no longer be cancelled, and lets people in who come late. */
  const isOpen = ({ plan }: Booking) => now() >= plan.start - cancelUntil && now() < plan.end

  // The check for 40 comes first, so signing in twice does no harm and `signedAt` keeps the first
  // moment.
  function attend(booking: Booking) {
    if (booking.status === 40) return
    if (statusOf(booking) !== 20) refuse(400, 'NOT_BOOKED', '当前预约无法签到')
    if (!isOpen(booking)) refuse(400, 'TOO_EARLY', '开课前1小时内才能签到')
    booking.status = 40
    booking.signedAt = now()
  }

  post<{ id: number }>('hallcore/course/member/course-plan-order/sign-in', ({ member, body }) => {
    // `body.id` is the item's id, as the list below hands it out, while the QR route takes the
    // booking's own id.
    attend(find(member, (booking) => itemId(booking) === Number(body.id)))
    return { success: true }
  })

  /** The classes of today that are still to be signed in; past midnight also the one that comes next. */
  get('hall/member/member/course-plan-orders/to-sign-list', ({ member, query }): ToSignList => {
    const hall = hallWithCode(query.qrcode_id)
    // Classes later today are listed before they open, with `can_sign` false. With an hour's
    // `cancelUntil`, a class at 00:15 opens at 23:15, so at 23:30 `isOpen` keeps it although its
    // date is tomorrow's.
    const today = of(member)
      .filter((booking) => booking.plan.hall === hall && statusOf(booking) === 20)
      .map((booking) => ({ booking, plan: timetable.describe(booking.plan) }))
      .filter(({ booking, plan }) => plan.date === day(0) || isOpen(booking))
      .sort((a, b) => a.booking.plan.start - b.booking.plan.start)
    return {
      hall: { id: hall.id, name: hall.name },
      member: [{ nickname: member.nickname }],
      list: today.map(({ booking, plan }) => ({
        id: itemId(booking),
        name: plan.course_name,
        coach_name: plan.coach_name,
        coach_avatar: plan.coach_avatar,
        course_type: plan.course_type,
        hall_name: plan.hall_name,
        classroom_name: plan.classroom_name,
        can_sign: isOpen(booking),
        course_detail: {
          hall_id: plan.hall_id,
          organization_id: plan.organization_id,
          start_at: plan.start_at,
          end_time: plan.end_time,
        },
      })),
    }
  })

  post<{ order_id: number }>('hall/member/member/course-plan-orders/sign-in-qrcode', ({ member, body }) => {
    const booking = find(member, ({ id }) => id === Number(body.order_id))
    const code = crypto.randomUUID()
    // The key is the bare code, not the whole text in `url`, so `bookingWithCode` has to be given
    // just that part. Asking again adds another code and leaves earlier ones working.
    memberCodes.set(code, booking)
    const url = `code=${code}=member_sign_code`
    studio.use(wallCodes).hang(`${member.nickname}的签到码`, url)
    return { url }
  })

  // Only looks the booking up; signing in still takes a call of `attend`.
  const bookingWithCode = (scanned = '') =>
    memberCodes.get(scanned) ?? refuse(400, 'SIGN_CODE_NOT_FOUND', '无效的签到码')

  for (const { code, hall } of studioCodes) {
    studio.use(wallCodes).hang(hall.name, `https://lumora.example/sign?id=${code}`)
  }

  return { hallWithCode, bookingWithCode, attend }
}
