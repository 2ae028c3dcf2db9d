/*
 * Orders the card that the page's address describes, then pays for it and opens its result.
 * confirmPayment hands pay to orderCard as the step that follows the order, and both work on the
 * same charge.
 */
import type { CreatedOrder } from '@/api/records/orders'
import { needLogin } from '@/hooks/account/need-login'
import { cardResultAddress } from '@/hooks/trade/cards/card-orders'
import { costsNothing, useAppPayment } from '@/hooks/trade/use-app-payment'
import { useResultPage } from '@/hooks/trade/use-result-page'
import { useWebCardOrder } from '@/hooks/trade/cards/use-web-card-order'
import { usePage } from '@/shell'

/** Takes the payment for a card that a web page has put together: card, studio and price stand in the address. */
export function useWebCardPayment() {
  const page = usePage()
  const result = useResultPage()
  const { charge, orderCard } = useWebCardOrder()
  const { requestWechatPayment } = useAppPayment({ charge })

  async function pay(order: CreatedOrder) {
    // The page may have been closed while the order was made; no payment is then asked for.
    if (!page.alive) return
    const isPaid =
      costsNothing(order) || (await requestWechatPayment(order.trade_info?.app_order_data, order.id))
    if (isPaid) await result.openAt(cardResultAddress(order.id, page.query.org_id))
  }

  async function confirmPayment() {
    // Once there is a result, another tap opens it and orders nothing.
    if (result.address) return result.open()
    if (needLogin()) await orderCard(page.query, pay)
  }
  return { charge, result, confirmPayment }
}
