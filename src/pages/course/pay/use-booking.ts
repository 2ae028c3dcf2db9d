import { computed, reactive, ref } from 'vue'
import { hallCourseApi } from '@/api/HallCourseApi'
import { isSettledWithoutPayment, useAppPayment } from '@/hooks/use-app-payment'
import { useBusy } from '@/hooks/use-busy'
import { useSmsCode } from '@/hooks/use-sms-code'
import { ServiceError } from '@/platform/service'
import { onBackPress, replace, toast, usePage, withLoading } from '@/shell'
import { asksCode, bookingRequest, canPay, owesMoney, resultAddress } from './checkout'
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

  const isReady = computed(() => {
    const { state, isPriced, price } = checkout
    return state !== undefined && isPriced && canPay(state, price.value)
  })

  /** Where the booking's result stands, once the server has taken it. From then on nothing more is sent. */
  let result = ''
  let leaving: Promise<void> | undefined
  const goToResult = () =>
    (leaving ??= withLoading('加载中', () => replace(result)).catch((error) => {
      leaving = undefined
      throw error
    }))

  const { requestWechatPayment } = useAppPayment({
    onReturn: goToResult,
    onFail: goToResult,
    // The result only knows that nothing was paid.
    onError: (error) =>
      error instanceof ServiceError && error.code === 'not-installed' && toast(error.message),
  })
  // Whoever left now would never hear whether the class is booked.
  onBackPress(() => isPayment.value)

  async function book() {
    const { price, remark } = checkout
    const state = checkout.state!
    const body = bookingRequest(state, { remark, verify_code: code.typed, partner_id: query.partner_id })
    const send = state.plan.current_status === 2 ? hallCourseApi.queueOrder : hallCourseApi.createOrder
    const order = await withLoading('加载中', () => send(body, body.hall_id))
    if (!order?.id) return toast('预约失败')

    isAskingCode.value = false
    const isOwed = !isSettledWithoutPayment(order) && owesMoney(state, price.value)
    result = resultAddress(state, order.id, !isOwed)
    if (!isOwed) return goToResult()
    if (await requestWechatPayment(order.trade_info?.app_order_data)) {
      result = resultAddress(state, order.id, true)
    }
  }

  async function submitBooking() {
    if (result) return goToResult()
    if (!isReady.value) return
    try {
      await once(book)
    } catch (error) {
      code.allowNext()
      throw error
    }
  }

  return reactive({
    isPayment,
    isReady,
    isAskingCode,
    code,
    submitBooking,
    /** The button: some welfare cards ask for a code first. */
    pay() {
      const asks = isReady.value && !result && asksCode(checkout.state!)
      if (asks) isAskingCode.value = true
      else return submitBooking()
    },
  })
}
