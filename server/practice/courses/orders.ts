/*
 * Takes orders for courses and keeps them in memory. Creating one prices it, records it as unpaid
 * and hands `charge` a callback; once that runs, the order gets its payment time and the member a
 * right to the course. Whether an order still counts is worked out from payment time and days at
 * each request, so nothing has to expire it.
 */
import type { CreatedOrder } from '../../../src/api/records/orders.ts'
import type { CourseOrder, CourseOrderRequest } from '../../../src/api/ShortVideoApi.ts'
import type { BoughtCourse } from '../../../src/api/ShortVideoMemberApi.ts'
import type { Member } from '../../account/data/members.ts'
import { paged, refuse } from '../../answers.ts'
import type { Studio } from '../../core.ts'
import { serverTime, yuan } from '../../formats.ts'
import { payments } from '../../trade/payments.ts'
import { sales } from '../../trade/sales.ts'
import { catalogue, type Course } from './catalogue.ts'
import { coursePrices } from './prices.ts'
import { rights } from './rights.ts'

interface Order {
  id: number
  member: Member
  course: Course
  /** Cents, before coupon and welfare card. */
  price: number
  /**
   * Without days the purchase has no end.
   */
  days?: number
  /**
   * In ms, and missing until the order is paid.
   */
  paidAt?: number
}

const dayLength = 24 * 3600_000
/**
 * The NaN of an unpaid order makes every comparison false, so it never counts as valid. Without
 * days the end is Infinity; with 30 it is 30 * 86,400,000 ms after the payment.
 */
const endOf = ({ paidAt = NaN, days = Infinity }: Order) => paidAt + days * dayLength

/** Buying a course, or claiming it for a while: a paid order becomes a right. */
export function courseOrders(studio: Studio) {
  const { get, post, now, use } = studio
  const courses = use(catalogue)
  const { grant, holds } = use(rights)
  const { priceOf } = use(coursePrices)
  const { charge } = use(payments)
  const { sold } = use(sales)
  const orders: Order[] = []
  const base = 'shortvideo/order/member'

  // Ids follow the length of the list, so the third order is 60003. They stay unique because
  // orders are never removed.
  function place(order: Omit<Order, 'id'>) {
    orders.push({ id: 60001 + orders.length, ...order })
    return orders.at(-1)!
  }

  // The payment time has to be set before `endOf` reads it, or the right would be granted until
  // NaN.
  function fulfil(order: Order, paidAt = now()) {
    order.paidAt = paidAt
    grant(order.member, order.course.id, endOf(order))
  }

  const validOf = (member: Member | undefined) =>
    orders.filter((order) => order.member === member && endOf(order) >= now())

  post<CourseOrderRequest>(`${base}/create`, ({ member, body }): CreatedOrder => {
    const course = courses.find(body.course_id)
    // What is on free offer can be had once.
    const isClaim = !body.payment
    // Any right that still runs blocks a claim, a bought one included.
    if (isClaim && holds(member, course)) refuse(422, 'ALREADY_CLAIMED', '您已领取过该课程')
    const { price, days, means, toPay } = priceOf(member, course, body)
    // A claim only goes through if the price comes to nothing, be it by an offer or by a coupon.
    if (isClaim && toPay) refuse(422, 'NO_PAYMENT', '请选择支付方式')
    // Runs before the order is placed, so a failed check leaves no order behind.
    means?.check?.()

    const order = place({ member, course, price, days })
    // `charge` takes yuan, so 1990 cents become 19.9. Coupon or card is used up and the right
    // granted only in the callback; until then the order stays unpaid.
    const trade_info = charge(toPay / 100, () => {
      means?.take('booked')
      fulfil(order)
      sold({ member, kind: 'course', name: course.name, cents: toPay, partnerId: body.partner_id })
    })
    return { id: order.id, success: !trade_info, trade_info }
  })

  get(`${base}/detail`, ({ member, query }): CourseOrder => {
    // Another member's order is answered like one that doesn't exist.
    const order =
      orders.find((one) => one.member === member && one.id === Number(query.id)) ??
      refuse(400, 'ORDER_NOT_FOUND', '订单不存在')
    const { id, course, price, days, paidAt } = order
    // An unpaid order shows its dates as if it were paid at this moment, so they move with each
    // request.
    const boughtAt = paidAt ?? now()
    return {
      id,
      cash_price: yuan(price),
      effective_time: days ? serverTime(boughtAt + days * dayLength) : '永久有效',
      purchase_time: serverTime(boughtAt),
      payment: { status: paidAt ? 10 : 8 },
      course: { name: course.name, cover_url: course.card.cover_url },
    }
  })

  post<{ page: number; size: number }>(`${base}/list`, ({ member, body }) => {
    const bought = validOf(member).filter(({ course }) => course.kind === 0)
    const describe = (order: Order): BoughtCourse => ({
      id: order.course.id,
      name: order.course.name,
      cover_url: order.course.card.cover_url,
      difficulty: order.course.card.difficulty,
      node_total: order.course.lessons.length,
      effective_time: order.days ? `有效期至 ${serverTime(endOf(order)).slice(0, 10)}` : '永久有效',
    })
    // Newest first. `reverse` works in place, but on the array that `filter` made, so the stored
    // orders keep their sequence.
    return paged(bought.reverse().map(describe), body)
  })

  // `bought` places and fulfils in one go, past `charge` and `sold`, so it grants the right
  // without recording a sale. `orderOf` compares course objects by identity and answers the
  // earliest order that is still valid.
  return {
    /** The paid order by which the member has the course now. */
    orderOf(member: Member | undefined, course: Course) {
      const order = validOf(member).find((one) => one.course === course)
      return order ? { id: order.id } : null
    },
    /** For what was bought before the demo began. */
    bought: (member: Member, course: Course, paidAt: number) =>
      fulfil(place({ member, course, price: course.price ?? 0, days: course.days }), paidAt),
  }
}
