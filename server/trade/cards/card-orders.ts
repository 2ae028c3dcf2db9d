import type { CardPurchaseStatus } from '../../../src/api/CourseCardApi.ts'
import type { Member } from '../../account/data/members.ts'
import { refuse } from '../../answers.ts'
import { visits } from '../../booking/visits.ts'
import type { Studio } from '../../core.ts'
import { payments } from '../payments.ts'
import { sales } from '../sales.ts'

export const purchasePath = 'hallcore/member/member/member-course-card-purchase'

/** An order's status before and after its payment, by what it buys. */
const statuses = { card: [8, 10], contract: [8, 18], period: [0, 10] } as const

interface CardOrder {
  member: Member
  buys: keyof typeof statuses
  name: string
  hallId: number
  cents: number
  /** The part of it that the member gets back: nobody earns by that. */
  deposit?: number
  deliver(): void
}

/** Orders of cards and of their periods, from the order to its payment. */
export function cardOrders(studio: Studio) {
  const { charge } = studio.use(payments)
  const { sold } = studio.use(sales)
  const { add: addVisit } = studio.use(visits)
  const orders: (CardOrder & { id: number; isPaid: boolean })[] = []

  studio.get(`${purchasePath}/getstatus`, ({ member, query }): CardPurchaseStatus => {
    const { buys, isPaid, hallId } =
      orders.find((order) => order.member === member && order.id === Number(query.orderid)) ??
      refuse(400, 'ORDER_NOT_FOUND', '订单不存在')
    return { type: 100, status: statuses[buys][isPaid ? 1 : 0], hall_id: hallId }
  })

  return {
    place(asked: CardOrder) {
      const { member, name, hallId, cents, deposit = 0 } = asked
      const order = { ...asked, id: 8001 + orders.length, isPaid: false }
      orders.push(order)
      const trade_info = charge(cents / 100, () => {
        order.isPaid = true
        order.deliver()
        addVisit(member, hallId)
        sold({ member, kind: 'card', name, cents: cents - deposit, hallId })
      })
      // The order was taken, which doesn't say that it is paid.
      return { id: order.id, success: true, trade_info }
    },
  }
}
