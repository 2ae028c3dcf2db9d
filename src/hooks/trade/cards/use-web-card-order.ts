import { courseCardApi, type CardPurchaseRequest } from '@/api/CourseCardApi'
import { channels, type CreatedOrder } from '@/api/records/orders'
import { toast } from '@/shell'
import { ownCards } from './card-orders'
import { orderOrigin } from '../order-origin'
import { useCharge } from '../use-charge'

/** What a web page of the studio sells: a welfare card by the token that its provider gave, or a package. */
export type WebCard = Partial<
  Pick<
    CardPurchaseRequest,
    'pack_promotion_id' | 'course_card_id' | 'course_card_spec_id' | 'card_token' | 'org_id' | 'hall_id'
  >
>

/** Orders it, to be paid with WeChat Pay. */
async function orderWebCard({ pack_promotion_id, org_id, hall_id, ...card }: WebCard) {
  const { course_card_id, card_token, course_card_spec_id } = card
  const order: CardPurchaseRequest = {
    payment: { channel: channels.wechat },
    ...(pack_promotion_id
      ? { pack_promotion_id }
      : { course_card_id, card_token, course_card_spec_id, welfare_card: true }),
    ...(org_id && { org_id }),
    ...(hall_id && { hall_id }),
    ...orderOrigin(),
  }
  const answer = await courseCardApi.createOrder(order)
  if (answer?.id) return answer
  toast('支付失败')
  throw new Error('The server answered without an order')
}

/** Sells such cards, each once. */
export function useWebCardOrder() {
  const charge = useCharge({ wish: () => 'web card', kind: 'card', where: ownCards })
  const orderCard = (card: WebCard, onAnswer: (order: CreatedOrder) => unknown) =>
    // A welfare card's token pays by itself.
    charge.send({ order: () => orderWebCard(card), takesAtOnce: !card.pack_promotion_id, onAnswer })
  return { charge, orderCard }
}
