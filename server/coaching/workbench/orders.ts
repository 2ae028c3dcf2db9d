/*
 * Shows a coach the private orders among the bookings and passes on the answer to each. Nothing is
 * stored here: `ordersOf` picks the bookings afresh for each request, and the handlers reach
 * orders only through it. Accepting and declining are left to `privateOrders`, which changes the
 * booking's status; `statuses` translates that status for the workbench.
 */
import { orderStatus, type CoachPrivateOrder } from '../../../src/api/records/workbench.ts'
import { paged, refuse } from '../../answers.ts'
import { bookingRecords } from '../../booking/booking-records.ts'
import type { Booking } from '../../booking/booking.ts'
import { bookings } from '../../booking/bookings.ts'
import type { Studio } from '../../core.ts'
import { serverTime } from '../../formats.ts'
import { privateOrders } from '../private-orders.ts'
import { access, type Asking } from './access.ts'

/** By the status of a booking. */
const statuses: Record<number, number> = {
  5: orderStatus.waiting,
  20: orderStatus.confirmed,
  40: orderStatus.confirmed,
  [-20]: orderStatus.cancelled,
}

/** An order that was never paid in time hasn't reached the coach. */
const hasArrived = ({ status, held }: Booking) => status in statuses && (status !== -20 || !held)

/** The private orders of a coach, who accepts or refuses each. */
export function orders({ get, post, use }: Studio) {
  const { inOrg } = use(access)
  const { privateWith } = use(bookings)
  const records = use(bookingRecords)
  const { accept, decline } = use(privateOrders)

  // The organisation comes from the query, also for the posts, whose body holds the order's id. An
  // order belongs to the organisation of the hall in its plan.
  function ordersOf(call: Asking) {
    const { coach, orgId } = inOrg(call)
    return privateWith(coach).filter(
      (order) => order.plan.hall.organization_id === orgId && hasArrived(order),
    )
  }

  const find = (call: Asking, id: unknown) =>
    ordersOf(call).find((order) => order.id === Number(id)) ?? refuse(400, 'ORDER_NOT_FOUND', '订单不存在')

  // `accept` and `decline` silently do nothing unless the status is 5. This check tells the coach
  // so, for instance when the order was cancelled because the time to answer ran out.
  function findWaiting(call: Asking, id: unknown) {
    const order = find(call, id)
    return order.status === 5 ? order : refuse(400, 'NOT_WAITING', '订单状态已变化，请刷新后查看')
  }

  function describe(order: Booking): CoachPrivateOrder {
    const { id, type, name, course_class_mode, course_detail, array_course_label, ...place } =
      records.describe(order)
    // The status is certain to be in the table, since `hasArrived` lets no other through. A
    // refusal's reason takes the place of the member's remark.
    return {
      id,
      status: statuses[order.status]!,
      type,
      course_class_mode,
      course_name: name,
      member_name: order.member.nickname,
      member_avatar: order.member.avatar,
      array_course_label,
      classroom_name: place.classroom_name,
      address: place.address,
      store_point: place.store_point,
      course_detail,
      remark: order.refusal ?? order.remark,
      created_at: serverTime(order.createdAt),
    }
  }

  get('hall/course/member/coach/private-order-list', (call) => {
    const { status } = call.query
    // Statuses 20 and 40 both count as confirmed, so that filter finds paid-up orders in either
    // state.
    const found = ordersOf(call).filter((order) => !status || statuses[order.status] === Number(status))
    // `filter` made a new array, so reversing it in place leaves the bookings' order alone.
    return paged(found.reverse().map(describe), call.query)
  })

  get('hall/course/member/coach/private-order-detail', (call) => describe(find(call, call.query.id)))

  post('hallcore/course/member/coach/private-order-check', (call) => {
    accept(findWaiting(call, call.body.id))
    return { success: true }
  })

  post('hallcore/course/member/coach/private-order-cancel', (call) => {
    // A reason of blanks alone is refused before the order is looked up.
    const reason = String(call.body.remark ?? '').trim() || refuse(400, 'NO_REASON', '请输入原因')
    decline(findWaiting(call, call.body.id), reason)
    return { success: true }
  })
}
