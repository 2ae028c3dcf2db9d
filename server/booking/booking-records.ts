/*
 * Translates bookings into the records that the app shows: a list with tabs, and the detail of one
 * booking. `describe` joins a booking with its class, its quote and its comment, and `display`
 * picks the words for its status. Nothing is stored here: status and texts are worked out at each
 * request, partly from the clock, so the same booking can read differently a moment later.
 */
import { channels } from '../../src/api/records/orders.ts'
import type { BookingOrder } from '../../src/api/records/bookings.ts'
import { paged } from '../answers.ts'
import { appraisals } from './appraisals.ts'
import { totalOf } from './booking-price.ts'
import { itemId, type Booking } from './booking.ts'
import { bookings, cancelUntil } from './bookings.ts'
import { classes } from './classes.ts'
import type { Studio } from '../core.ts'
import { serverTime } from '../formats.ts'
import { places } from './places.ts'
import { classModeOf, whereIs } from './timetable.ts'

/** The app names the first payment: a welfare card that pays a part stands behind the money. */
const paymentsOf = ({ movements }: Booking) =>
  movements
    .flatMap(({ channel, amount }) => (amount < 0 || channel === 'coupon' ? [] : [channel]))
    .map((channel) => ({ channel: channel === channels.welfareCard ? channels.unionCard : channel }))
    .reverse()

/**
 * No movements means that nothing was ever taken, so there is no refund to speak of. A late
 * payment for a closed order leaves one movement in and one out, and so gets the text with the
 * refund.
 */
function cancelledTips({ movements, refusal }: Booking) {
  if (refusal) return `教练未能接受预约（${refusal}），费用已原路退回`
  return movements.length ? '预约已取消，费用已原路退回' : '订单未支付，已自动关闭'
}

/** The member's bookings as the app reads them. */
export function bookingRecords(studio: Studio) {
  const { get, now } = studio
  const { of, find, statusOf } = studio.use(bookings)
  const { positionOf } = studio.use(places)
  const { commentOn } = studio.use(appraisals)
  const timetable = studio.use(classes)

  // The order of the checks counts: after the start the third one would hold too, and a company
  // class must not promise a cancellation at any time.
  function bookedTips({ plan }: Booking) {
    if (plan.course.type === 3) return '企业课由公司统一安排，无法取消'
    if (now() > plan.start) return '课程已开始，请尽快签到'
    if (now() > plan.start - cancelUntil) return '课程即将开始，请按时签到'
    return '开课前1小时以上可以取消预约，支持退款'
  }

  // Status 40 has three faces: signed in until the class ends, then waiting for an appraisal, then
  // done. A status without an entry gets two empty texts.
  function display(booking: Booking, status: number): [name: string, tips: string] {
    const isOver = now() >= booking.plan.end
    const afterwards: [string, string] = commentOn(booking)
      ? ['已完成', '感谢您的评价，期待下次再见']
      : ['待评价', '课程已结束，说说您的感受吧']
    // All texts are built at each call, whatever the status, so `positionOf` is also asked about
    // bookings that aren't in the queue and must not fail on them.
    const texts: Record<number, [string, string]> = {
      2: ['确认中', '正在为您确认名额，请稍候'],
      3: ['待支付', '尚未支付，名额未保留；重新提交预约即可继续支付'],
      5: ['待确认', '预约申请已提交，请等待教练确认'],
      9: ['预约失败', `${booking.plan.meeting ? '该时间已被预约' : '名额已满'}，费用已原路退回`],
      10: ['排队中', `当前排在第${positionOf(booking)}位，有空位时将自动为您预约`],
      [-10]: ['已取消排队', '排队已结束，费用已原路退回'],
      20: ['已预约', bookedTips(booking)],
      [-20]: ['已取消', cancelledTips(booking)],
      40: isOver ? afterwards : ['已签到', '祝您练习愉快'],
      [-40]: ['未到课', '课程已结束，您未签到'],
    }
    return texts[status] ?? ['', '']
  }

  function describe(booking: Booking): BookingOrder {
    const { id, member, plan, quote } = booking
    const { course, coach, hall, room, online, meeting } = plan
    // Taken from `statusOf` and not from `booking.status`, because a member who didn't come is
    // found out only by the clock.
    const status = statusOf(booking)
    const isOver = now() >= plan.end
    const appraisal = commentOn(booking) ? 2 : 1
    const [display_status_name, display_tips] = display(booking, status)
    const { date, start_time, end_time, start_at, end_at, course_picture, coach_avatar, class_instruction } =
      timetable.describe(plan)
    return {
      id,
      hall_id: hall.id,
      organization_id: hall.organization_id,
      type: course.type,
      name: course.name,
      coach_id: coach.id,
      coach_name: coach.name,
      coach_avatar,
      course_picture_url: course_picture,
      array_course_label: course.labels,
      strength: course.strength,
      course_class_mode: classModeOf(plan),
      class_mode: online ? 1 : 0,
      classroom_type: online ? 1 : 0,
      classroom_id: room.id,
      classroom_name: room.name,
      ...whereIs(plan),
      course_detail: {
        id: plan.id,
        date,
        start_time,
        end_time,
        start_at,
        end_at,
        classroom_id: room.id,
        classroom_type: online ? 1 : 0,
        hall_id: hall.id,
        organization_id: hall.organization_id,
        member_name: meeting?.contact?.name ?? member.nickname,
        member_mobile: meeting?.contact?.mobile ?? member.mobile,
      },
      items: [
        {
          id: itemId(booking),
          order_id: id,
          status,
          sign_at: booking.signedAt ? serverTime(booking.signedAt) : null,
        },
      ],
      payments: paymentsOf(booking),
      course_card:
        quote.means[0]?.channel === channels.courseCard ? { name: quote.means[0].name ?? '' } : null,
      total: totalOf(quote),
      book_count: quote.places,
      has_order: status === 20 ? booking.held : 0,
      is_course_over: isOver,
      comment_status: status === 40 && isOver ? appraisal : 0,
      class_instruction,
      remark: booking.remark,
      display_status: status,
      display_status_name,
      display_tips,
    }
  }

  /** What is to come stands first, the next class on top; then what was, the latest on top. */
  function byTime(a: Booking, b: Booking) {
    // An unpaid order (3) isn't in this list, so it sinks among the past ones even when its class
    // is still to come.
    const isComing = (booking: Booking) =>
      [2, 5, 10, 20, 40].includes(statusOf(booking)) && now() < booking.plan.end
    if (isComing(a) !== isComing(b)) return isComing(a) ? -1 : 1
    // The `||` belongs to the second branch alone: past bookings with the same start go by the
    // higher id, coming ones keep the order they had.
    return isComing(a) ? a.plan.start - b.plan.start : b.plan.start - a.plan.start || b.id - a.id
  }

  /** A private class that waits for its coach stands with the booked ones: the app leads there after paying. */
  const tabOf = (booking: Booking) => (statusOf(booking) === 5 ? 20 : statusOf(booking))

  get('hall/member/member/course-plan-orders/new-list', ({ member, query }) => {
    const { mode, hall_id, status } = query
    // '1,2' becomes [1, 2]. Without the parameter `halls` stays undefined and the filter below
    // lets every hall pass.
    const halls = hall_id?.split(',').map(Number)
    const found = of(member)
      .filter(({ plan }) => !mode || (mode === '2') === plan.online)
      .filter(({ plan }) => !halls?.length || halls.includes(plan.hall.id))
      .filter((booking) => !status || tabOf(booking) === Number(status))
      // The tab of attended classes is there to appraise them.
      .filter((booking) => status !== '40' || !commentOn(booking))
    // The filters made a new array, so sorting in place leaves the list that `of` returned as it
    // was.
    return paged(found.sort(byTime).map(describe), query)
  })

  get('hall/member/member/course-plan-orders/detail', ({ member, query }) =>
    describe(
      find(
        member,
        // The app asks for every private class at the online hall, wherever it is held.
        ({ id, plan }) =>
          id === Number(query.id) &&
          (!query.hall_id || !!plan.meeting || plan.hall.id === Number(query.hall_id)),
      ),
    ),
  )

  return { describe }
}
