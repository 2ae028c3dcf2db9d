import { handOver, phone } from '@/shell'
import { request } from '@/shell/http'
import { showLayer } from './layer'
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

/** A sheet asks in the place of WeChat, and the local server books the payment. */
export const payment = service<Payment>({
  wechat: (order) =>
    handOver(async () => {
      if (!phone.wechatInstalled) throw new ServiceError('not-installed', '未安装微信')
      const paid = await showLayer<boolean>(() => import('./stand-ins/PaymentSheet.vue'), { by: 'wechat' })
      if (!paid) throw new ServiceError('cancel', '支付已取消')
      const { prepayid } = order
      const { statusCode } = await request({ url: '/api/demo/pay', method: 'POST', data: { prepayid } })
      if (statusCode !== 200) throw new ServiceError('fail', '支付失败')
    }),
})
