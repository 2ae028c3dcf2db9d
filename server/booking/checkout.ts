/*
 * Offers the means of payment, the price and the order for a class. Each request first settles
 * which class is meant, then hands it to the card lists, the quote or the order. A timetable class
 * is ordered through book; a private one is quoted here and passed to place.
 */
import type { BookingRequest } from '../../src/api/HallCourseApi.ts'
import type { Member } from '../account/data/members.ts'
import { privateOrders } from '../coaching/private-orders.ts'
import { privateWishes, type PrivateFields } from '../coaching/private-wishes.ts'
import type { Studio } from '../core.ts'
import { courseCards } from '../trade/cards/course-cards.ts'
import { welfareCards } from '../trade/welfare-cards.ts'
import { bookingPrices, describeQuote } from './booking-price.ts'
import { bookings } from './bookings.ts'
import { classes } from './classes.ts'

type Order = BookingRequest & PrivateFields

/** A private class is one place, and has no welfare places: a welfare card pays a part. */
const privateTerms = { amount: 1, order_type: 1 } as const

/** What can pay for a class, its price and its order: the same paths for the timetable and for private classes. */
export function checkout({ get, post, use }: Studio) {
  const timetable = use(classes)
  const wishedClass = use(privateWishes)
  const quote = use(bookingPrices)
  const { book } = use(bookings)
  const { place } = use(privateOrders)
  const { usableFor } = use(courseCards)
  const { offeredFor } = use(welfareCards)

  // A course_id marks a wish for a private class, and the class is made from the wished fields;
  // without one, course_plan_id must name a class of the timetable.
  const classOf = (member: Member, asked: PrivateFields & { course_plan_id?: unknown }) =>
    asked.course_id ? wishedClass(member, asked) : timetable.find(asked.course_plan_id)

  get('hall/course/member/course-plan-order/member-course-cards-available', ({ member, query }) =>
    usableFor(member, classOf(member, query)),
  )

  get('hallcore/course/member/card/index', ({ member, query }) =>
    offeredFor(member, classOf(member, query), query.biz_id),
  )

  post<Order>('hallcore/course/member/course-plan-order/price-calculate', ({ member, query, body }) => {
    const plan = classOf(member, { ...query, ...body })
    // The private terms are spread last and so win over the request: a body with amount 3 is still
    // priced as one place.
    return describeQuote(quote(member, plan, plan.meeting ? { ...body, ...privateTerms } : body))
  })

  post<Order>('hallcore/course/member/course-plan-order/create', ({ member, query, body }) => {
    if (!body.course_id) return book(member, body, false)
    // Fields of the wish may come in the query or the body; where both have one, the body counts.
    const plan = wishedClass(member, { ...query, ...body })
    return place(member, plan, quote(member, plan, { ...body, ...privateTerms }), body)
  })
}
