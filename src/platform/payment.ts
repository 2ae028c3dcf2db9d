import { handOver } from '@/shell'
import { request } from '@/shell/http'
import { showLayer } from './layers/layer'
import { needWechat } from './other-app'
import { service, ServiceError } from './service'

/** The server's order for the payment app, handed on as it came. */
export interface AppOrderData {
  appid: string
  noncestr: string
  package: string
  partnerid: string
  prepayid: string
  timestamp: string
  sign: string
}

export interface Payment {
  /** Settles once paid and rejects for everything else; code `cancel` when the member changed their mind. */
  wechat(order: AppOrderData): Promise<void>
}

const desk = '/api/demo/pay'

/** For a stand-in: what the local server takes for an order, or Apple for a product. The page isn't asked. */
export async function priceAtDesk(what: { prepayid: string } | { product: string }) {
  const { data } = await request({ url: `${desk}?${new URLSearchParams(what)}` })
  return (data as { data?: { amount?: number } }).data?.amount
}

/** A sheet asks in the place of WeChat, and the local server books the payment. */
export const payment = service<Payment>({
  wechat: ({ prepayid }) =>
    handOver(async () => {
      needWechat()
      const amount = await priceAtDesk({ prepayid })
      const paid = await showLayer<boolean>(() => import('./stand-ins/PaymentSheet.vue'), { amount })
      if (!paid) throw new ServiceError('cancel', '支付已取消')
      const { statusCode } = await request({ url: desk, method: 'POST', data: { prepayid } })
      if (statusCode !== 200) throw new ServiceError('fail', '支付失败')
    }),
})
