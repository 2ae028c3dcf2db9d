import { useWebCardOrder, type WebCard } from '@/hooks/trade/cards/use-web-card-order'
import { costsNothing, tellUnpaid, useAppPayment } from '@/hooks/trade/use-app-payment'
import { push, usePage } from '@/shell'

/** Buys the package or welfare card that a page sells. The order's result shows on the way back from WeChat. */
export function useCardPayment(tellPage: (failure: object) => void) {
  const page = usePage()
  const { charge, orderCard } = useWebCardOrder()
  const { requestWechatPayment, hasReturned } = useAppPayment({
    charge,
    tellFailure({ code, message }) {
      tellPage({ code, message, success: false })
      tellUnpaid()
    },
  })

  return (card: WebCard) =>
    orderCard(card, async (order) => {
      if (!page.alive) return
      if (!costsNothing(order)) {
        const trade = order.trade_info?.app_order_data
        if (!trade) return
        await requestWechatPayment(trade, order.id)
        if (!(await hasReturned())) return
      }
      await push('/pages/buyCard/result/index', { orderid: order.id, org_id: card.org_id ?? '' })
    })
}
