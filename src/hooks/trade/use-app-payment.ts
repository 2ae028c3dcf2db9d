import { ref } from 'vue'
import type { CreatedOrder } from '@/api/records/orders'
import type { Id } from '@/api/types'
import { payment, type AppOrderData } from '@/platform/payment'
import { ServiceError } from '@/platform/service'
import { hideLoading, onShow, toast } from '@/shell'
import { toCents } from '@/utils/money'
import { paymentOutcome, type PaymentWitness } from './use-charge'

/** Code `cancel`: the member changed their mind. */
type Failure = Error & { code?: string | number }

/**
 * Pays an order with WeChat Pay. Whatever came of it, the member's return to the page runs `onReturn` once: most
 * pages open the order's result there (`useResultPage` shows how).
 */
export function useAppPayment(
  options: {
    /** Keeps the order until its payment has succeeded. */
    charge?: PaymentWitness
    onReturn?: () => void
    /** In the place of the toast and of `onReturn`, when the order wasn't paid. */
    onFail?: (error: Failure) => void
    /** Called with the reason when an order wasn't paid, whatever else happens then. */
    onError?: (error: Failure) => void
  } = {},
) {
  const isAppPayment = ref(false)

  // The outcome comes before the return.
  onShow(() => {
    if (!isAppPayment.value) return
    isAppPayment.value = false
    options.onReturn?.()
  })

  /** True when paid. Never rejects. */
  async function requestWechatPayment(
    order: AppOrderData | null | undefined,
    orderId?: Id,
  ): Promise<boolean> {
    isAppPayment.value = Boolean(order)
    try {
      if (!order) throw new ServiceError('unavailable', 'This order carries nothing to pay with')
      options.charge?.paymentBegins(orderId)
      await payment.wechat(order)
      options.charge?.paymentEnds('paid')
      return true
    } catch (reason) {
      const error = reason as Failure
      options.charge?.paymentEnds(paymentOutcome(error))
      options.onError?.(error)
      // The member has never left, and so doesn't return.
      if (error.code === 'unavailable') isAppPayment.value = false
      if (options.onFail) {
        isAppPayment.value = false
        options.onFail(error)
      } else toast('支付失败', { ms: 2000 })
      return false
    } finally {
      hideLoading()
    }
  }
  return { requestWechatPayment, isAppPayment }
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
