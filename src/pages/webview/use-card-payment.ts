import { orderWebCard, type WebCard } from '@/hooks/trade/order-web-card'
import { isSettledWithoutPayment, useAppPayment } from '@/hooks/trade/use-app-payment'
import { useBusy } from '@/hooks/asking/use-busy'
import { push, usePage } from '@/shell'
import type { Call } from './use-bridge'

/** Buys the package or welfare card that a page sells. The order's result shows on the way back from WeChat. */
export function useCardPayment(call: Call) {
  const page = usePage()
  const [, once] = useBusy()
  let result = {}

  const openResult = () => push('/pages/buyCard/result/index', result)
  const { requestWechatPayment } = useAppPayment({
    onReturn: openResult,
    onError({ code, message }) {
      result = { ...result, unpaid: 1 }
      call('paymentNotice', { code, message, success: false })
    },
  })

  return (card: WebCard) =>
    once(async () => {
      const order = await orderWebCard(card)
      if (!page.alive) return
      result = { orderid: order.id, org_id: card.org_id ?? '' }
      const trade = order.trade_info?.app_order_data
      if (trade) await requestWechatPayment(trade)
      else if (isSettledWithoutPayment(order)) await openResult()
    })
}
