import { ref } from 'vue'
import type { CreatedOrder } from '@/api/records/orders'
import type { Id } from '@/api/types'
import { payment, type AppOrderData } from '@/platform/payment'
import { ServiceError } from '@/platform/service'
import { hideLoading, onShow, toast } from '@/shell'
import { toCents } from '@/utils/money'
import { neverBegan, paymentOutcome, type PaymentWitness } from './use-charge'

/** Code `cancel`: the member changed their mind. */
type Failure = Error & { code?: string | number }

interface Options {
  /** Keeps the order until its payment has succeeded. */
  charge?: PaymentWitness
  /** Tells that the order wasn't paid, in the place of the toast. */
  tellFailure?: (error: Failure) => void
}

export const tellUnpaid = () => toast('支付失败', { ms: 2000 })

/**
 * Pays an order with WeChat Pay. The outcome comes before the member is back: most pages wait for both, and then open
 * the order's result, paid or not (`useResultPage` shows how).
 */
export function useAppPayment({ charge, tellFailure = tellUnpaid }: Options = {}) {
  /** From the request until the page shows again. */
  const isAppPayment = ref(false)
  let goOn = () => {}

  onShow(() => {
    isAppPayment.value = false
    goOn()
  })

  /** Waits until the member is back from WeChat. Call it right after the outcome. False when nobody has left. */
  const hasReturned = async () =>
    isAppPayment.value && new Promise<true>((resolve) => (goOn = () => resolve(true)))

  /** True when paid. Never rejects. */
  async function requestWechatPayment(
    order: AppOrderData | null | undefined,
    orderId?: Id,
  ): Promise<boolean> {
    isAppPayment.value = Boolean(order)
    try {
      if (!order) throw new ServiceError('unavailable', 'This order carries nothing to pay with')
      charge?.paymentBegins(orderId)
      await payment.wechat(order)
      charge?.paymentEnds('paid')
      return true
    } catch (reason) {
      const error = reason as Failure
      charge?.paymentEnds(paymentOutcome(error))
      if (neverBegan(error)) isAppPayment.value = false
      tellFailure(error)
      return false
    } finally {
      hideLoading()
    }
  }
  return { requestWechatPayment, hasReturned, isAppPayment }
}

/** The server settled the order itself: there is nothing to pay. */
export function isSettledWithoutPayment({ success, id, trade_info }: CreatedOrder): boolean {
  return Boolean(success && id && !trade_info?.app_order_data && !trade_info?.prepay_data)
}

/**
 * A card or an instalment that coupon and welfare cards have paid in full. Only a price of 0 says so: such an order
 * may have been taken with success and still be unpaid, and a missing price is not 0.
 */
export const costsNothing = ({ id, price, actual_price, actual_total }: CreatedOrder) =>
  Boolean(id) && [price, actual_price, actual_total].some((sum) => toCents(sum) === 0)

/** Activities send the payment's fields under other names. */
export function toAppOrderData(order: {
  appId: string
  nonceStr: string
  packageValue: string
  partnerId: string
  prepayId: string
  timeStamp: string
  sign: string
}): AppOrderData {
  return {
    appid: order.appId,
    noncestr: order.nonceStr,
    package: order.packageValue,
    partnerid: order.partnerId,
    prepayid: order.prepayId,
    timestamp: order.timeStamp,
    sign: order.sign,
  }
}
