import { useWebCardOrder, type WebCard } from '@/hooks/trade/cards/use-web-card-order'
import { costsNothing, useAppPayment } from '@/hooks/trade/use-app-payment'
import { push, usePage } from '@/shell'

/** Buys the package or welfare card that a page sells. The order's result shows on the way back from WeChat. */
export function useCardPayment(tellPage: (failure: object) => void) {
  const page = usePage()
  const { charge, orderCard } = useWebCardOrder(push)
  let result = {}

  const openResult = () => push('/pages/buyCard/result/index', result)
  const { requestWechatPayment } = useAppPayment({
    charge,
    onReturn: openResult,
    onError({ code, message }) {
      tellPage({ code, message, success: false })
    },
  })

  return (card: WebCard) =>
    orderCard(card, async (order) => {
      if (!page.alive) return
      result = { orderid: order.id, org_id: card.org_id ?? '' }
      const trade = order.trade_info?.app_order_data
      if (costsNothing(order)) await openResult()
      else if (trade) await requestWechatPayment(trade, order.id)
    })
}
