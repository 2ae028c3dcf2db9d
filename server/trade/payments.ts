import { randomUUID } from 'node:crypto'
import type { AppOrderData, TradeInfo } from '../../src/api/records/orders.ts'
import { refuse } from '../answers.ts'
import type { Studio } from '../core.ts'

/**
 * Orders that wait for their money. An area that sells something charges for it here, hands the trade out with
 * its order, and hears of the payment once:
 *
 *     const trade_info = charge(order.price, () => (order.status = 'paid'))
 *     return { id: order.id, success: !trade_info, trade_info }
 */
export function payments({ get, post, now }: Studio) {
  /** What a trade costs, and what to do, once, when it is paid. */
  const trades = new Map<string, { amount: number; onPaid?: () => void }>()
  /** Yuan that the App Store takes for a product, whatever its order comes to. */
  const products = new Map<string, number>()

  function settle(id = '') {
    const trade = trades.get(id)
    const onPaid = trade?.onPaid
    if (trade) trade.onPaid = undefined
    onPaid?.()
    return trade !== undefined
  }

  /** Demo only: the payment sheet asks here for the price and reports back, in the place of WeChat and Apple. */
  get('demo/pay', ({ query: { prepayid = '', product = '' } }) => ({
    amount: trades.get(prepayid)?.amount ?? products.get(product),
  }))
  post<AppOrderData>('demo/pay', ({ body }) =>
    settle(body.prepayid) ? { paid: true } : refuse(404, 'UNKNOWN_TRADE', '订单不存在'),
  )

  /** A purchase in the App Store, whose receipt Apple would vouch for. */
  post<{ out_trade_no: string; receipt_data: string }>('payment/completepurchase', ({ body }) => ({
    errcode: body.receipt_data && settle(body.out_trade_no) ? 0 : 1,
  }))

  return {
    /** Puts a product on sale in the App Store, for so many cents, and answers its id. */
    appleProduct(id: string, cents: number) {
      products.set(id, cents / 100)
      return id
    },
    /** In cents. */
    applePriceOf: (id = '') => Math.round((products.get(id) ?? 0) * 100),

    /** For an amount in yuan: the trade to pay, or nothing when it costs nothing: then it is settled at once. */
    charge(amount: number, onPaid: () => void): TradeInfo | undefined {
      if (amount <= 0) return void onPaid()
      const trade = randomUUID()
      trades.set(trade, { amount, onPaid })
      return {
        out_trade_no: trade,
        app_order_data: {
          appid: 'wx0000000000000001',
          partnerid: '1900000001',
          prepayid: trade,
          package: 'Sign=WXPay',
          noncestr: trade.slice(0, 8),
          timestamp: String(Math.floor(now() / 1000)),
          sign: 'demo',
        },
      }
    },
  }
}
