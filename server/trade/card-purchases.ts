/*
 * Sells the packages and welfare cards of webOffers: create records a purchase and asks payments
 * for the charge, and getstatus tells the buyer whether it is paid. Both share the purchases list,
 * which lasts as long as the studio. The card is handed over in the callback given to charge, not
 * by the recording of the purchase.
 */
import type { CardPurchaseRequest, CardPurchaseStatus } from '../../src/api/CourseCardApi.ts'
import type { CreatedOrder } from '../../src/api/records/orders.ts'
import { refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import { courseCards } from './course-cards.ts'
import type { Member } from '../account/data/members.ts'
import { webOffers } from './data/web-offers.ts'
import { payments } from './payments.ts'
import { sales } from './sales.ts'
import { visits } from '../booking/visits.ts'

interface Purchase {
  id: number
  owner: Member
  hall: number
  isPaid: boolean
}

/** Buying a course card: so far those that the studio's web pages sell. */
export function cardPurchases(studio: Studio) {
  const { get, post } = studio
  const { charge } = studio.use(payments)
  const { hold } = studio.use(courseCards)
  const { add: addVisit } = studio.use(visits)
  const { sold } = studio.use(sales)
  const purchases: Purchase[] = []
  const base = 'hallcore/member/member/member-course-card-purchase'

  function offerOf({ pack_promotion_id, course_card_id, card_token }: Partial<CardPurchaseRequest>) {
    // A package id wins over a card id when both are sent, as it also decides the kind.
    const kind = pack_promotion_id ? 'package' : 'welfare'
    const id = Number(pack_promotion_id || course_card_id)
    if (kind === 'welfare' && !card_token) refuse(400, 'NO_CARD_TOKEN', '福利卡凭证已失效，请重新进入页面')
    return webOffers.find((offer) => offer.kind === kind && offer.id === id)
  }

  post<CardPurchaseRequest>(`${base}/create`, ({ member, body }): CreatedOrder => {
    const { price, card } = offerOf(body) ?? refuse(400, 'CARD_NOT_ON_SALE', '该课程卡已下架')
    // Ids follow the list's length, so the third purchase gets 8003; removing one would hand out
    // an id twice.
    const purchase = { id: 8001 + purchases.length, owner: member, hall: card.hall, isPaid: false }
    purchases.push(purchase)
    const trade_info = charge(price, () => {
      purchase.isPaid = true
      hold(member, card)
      addVisit(member, card.hall)
      // Offers are priced in yuan while sales count cents: 99 becomes 9900.
      sold({ member, kind: 'card', name: card.name, cents: price * 100, hallId: card.hall })
    })
    return { id: purchase.id, success: !trade_info, trade_info, price, actual_price: price }
  })

  get(`${base}/getstatus`, ({ member, query }): CardPurchaseStatus => {
    // Another member's order is refused like one that doesn't exist.
    const purchase =
      purchases.find(({ id, owner }) => owner === member && id === Number(query.orderid)) ??
      refuse(400, 'ORDER_NOT_FOUND', '订单不存在')
    return { type: 100, status: purchase.isPaid ? 10 : 8, hall_id: purchase.hall }
  })
}
