/*
 * Carries a purchase that a web page asks for from order to result. purchaseOf turns the page's
 * fields into a request, and the trade of the created order goes to WeChat; an order settled
 * without payment opens its result at once. The order is kept outside pay because openResult also
 * serves as onReturn, where it gets no order handed over. Failures of the payment go back to the
 * page as a paymentNotice.
 */
import { ref } from 'vue'
import { courseCardApi, type CardPurchaseRequest } from '@/api/CourseCardApi'
import { appConfig } from '@/config/app'
import { isSettledWithoutPayment, useAppPayment } from '@/hooks/use-app-payment'
import { useBusy } from '@/hooks/use-busy'
import { phone, push } from '@/shell'
import type { Call } from './bridge'

type Asked = Partial<
  Pick<
    CardPurchaseRequest,
    'pack_promotion_id' | 'course_card_id' | 'course_card_spec_id' | 'card_token' | 'org_id' | 'hall_id'
  >
>

/** Buys the package or welfare card that a page sells. The order's result shows on the way back from WeChat. */
export function useCardPayment(call: Call) {
  const [, once] = useBusy()
  const isOrdering = ref(false)
  let order = { orderid: 0, org_id: '' as string | number }

  const openResult = () => push('/pages/buyCard/result/index', order)
  const { requestWechatPayment } = useAppPayment({
    onReturn: openResult,
    onError: (error) => call('paymentNotice', { ...toPlain(error), success: false }),
  })

  const pay = (asked: Asked) =>
    once(async () => {
      // Covers the making of the order only, not the payment; the finally below clears it after a
      // failure as well.
      isOrdering.value = true
      const created = await courseCardApi
        .createOrder(purchaseOf(asked))
        .finally(() => (isOrdering.value = false))
      // Set before the payment starts, since openResult reads it on the way back.
      order = { orderid: created.id, org_id: asked.org_id ?? '' }
      const trade = created.trade_info?.app_order_data
      if (trade) await requestWechatPayment(trade)
      else if (isSettledWithoutPayment(created)) await openResult()
    })
  return { pay, isOrdering }
}

/**
 * A package rules out the card's fields: with pack_promotion_id 5 and course_card_id 31 only the 5
 * is sent. An empty or zero org_id or hall_id is left out altogether.
 */
export function purchaseOf({ pack_promotion_id, org_id, hall_id, ...card }: Asked): CardPurchaseRequest {
  const { course_card_id, card_token, course_card_spec_id } = card
  return {
    payment: { channel: 30 },
    ...(pack_promotion_id
      ? { pack_promotion_id }
      : { course_card_id, card_token, course_card_spec_id, welfare_card: true }),
    ...(org_id && { org_id }),
    ...(hall_id && { hall_id }),
    extra: { app_id: appConfig.wxAppId },
    from: phone.os === 'ios' ? 3 : 4,
  }
}

/** An error as it can leave the app. */
const toPlain = (error: unknown) => {
  // The fields are read by name because the message of an Error is not enumerable and would be
  // lost in a spread or in JSON.
  const { code, message } = error as { code?: string | number; message?: string }
  return { code, message }
}
