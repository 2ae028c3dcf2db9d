import { reactive, ref } from 'vue'
import { hallCourseApi } from '@/api/HallCourseApi'
import { mayPass } from '@/client/errors'
import { isSettledWithoutPayment, useAppPayment } from '@/hooks/trade/use-app-payment'
import { useBusy } from '@/hooks/asking/use-busy'
import { useResultPage } from '@/hooks/trade/use-result-page'
import { useSmsCode } from '@/hooks/account/use-sms-code'
import { onBackPress, toast, usePage, withLoading } from '@/shell'
import { asksCode, bookingRequest, owesMoney, resultAddress } from './checkout'
import type { useCheckout } from './use-checkout'

/** Sends the booking once, has it paid, and leads to what became of it. */
export function useBooking(checkout: ReturnType<typeof useCheckout>) {
  const { query } = usePage()
  const [isPayment, once] = useBusy()
  const isAskingCode = ref(false)
  const code = useSmsCode(
    () => hallCourseApi.consumeVcode({ card_id: checkout.state?.consumeCard?.id ?? '' }),
    { countsFrom: 'tap' },
  )

  const result = useResultPage()
  const { requestWechatPayment } = useAppPayment({
    onReturn: result.open,
    // The result only knows that nothing was paid.
    onFail: ({ code, message }) => code === 'not-installed' && toast(message),
  })
  // Whoever left now would never hear whether the class is booked.
  onBackPress(() => isPayment.value)

  async function book() {
    const { price, remark } = checkout
    const state = checkout.state!
    const owes = owesMoney(state, price.value)
    const body = bookingRequest(state, { remark, verify_code: code.typed, partner_id: query.partner_id })
    const send = state.plan.current_status === 2 ? hallCourseApi.queueOrder : hallCourseApi.createOrder
    const order = await withLoading('加载中', () => send(body, body.hall_id))

    const isOwed = owes && order && !isSettledWithoutPayment(order)
    const trade = order?.trade_info
    if (!order?.id || (isOwed && trade && !trade.app_order_data)) {
      toast('预约失败')
      throw new Error('The server answered with nothing that can be paid')
    }
    isAskingCode.value = false
    result.address = resultAddress(state, order.id, !isOwed)
    if (isOwed && (await requestWechatPayment(trade?.app_order_data))) {
      result.address = resultAddress(state, order.id, true)
    }
    await result.open()
  }

  async function submitBooking() {
    if (result.address) return result.open()
    if (!checkout.isReady) return
    try {
      await once(book)
    } catch (error) {
      code.allowNext()
      if (!result.address && !mayPass(error)) void checkout.renew()
      throw error
    }
  }

  return reactive({
    isPayment,
    result,
    isAskingCode,
    code,
    submitBooking,
    /** The button: some welfare cards ask for a code first. */
    pay() {
      const asks = checkout.isReady && !result.address && asksCode(checkout.state!)
      if (asks) isAskingCode.value = true
      else return submitBooking()
    },
  })
}
