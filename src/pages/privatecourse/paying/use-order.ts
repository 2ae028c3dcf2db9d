import { reactive, ref, toRef } from 'vue'
import { privateCourseApi, type PrivateBookingRequest } from '@/api/PrivateCourseApi'
import type { CreatedOrder } from '@/api/records/orders'
import type { Id } from '@/api/types'
import { isRefusal } from '@/client/errors'
import { openMiniProgram } from '@/hooks/outside/open-mini-program'
import { classNeedsCode } from '@/hooks/trade/consume-cards'
import { useAppPayment } from '@/hooks/trade/use-app-payment'
import { useCharge } from '@/hooks/trade/use-charge'
import { useConsumeCode } from '@/hooks/trade/use-consume-code'
import { useIapPayment } from '@/hooks/trade/use-iap-payment'
import { useResultPage } from '@/hooks/trade/use-result-page'
import { toast, usePage } from '@/shell'
import { toCents } from '@/utils/money'
import { isDigitalOnIos, orderRequest, type Checkout } from './checkout'
import type { PrivateCheckout } from './use-checkout'

interface OrderOptions {
  /** "2030-01-31 09:00" */
  start: () => string
  remark: () => string
  resultAddress: (orderId: Id) => string
  /** What has yet to be chosen, in the words of a toast. */
  missing?: () => string | undefined
  /** The server turned the order down: the time may have gone to somebody else. */
  onRefused?: () => unknown
  /** For a page that sells online classes on an iPhone, where a welfare card pays only in the mini program. */
  miniProgramPath?: string
}

/** Orders a private class once, has it paid, and leads to what became of it. */
export function useOrder(checkout: PrivateCheckout, options: OrderOptions) {
  const page = usePage()
  const { profile, hallId } = checkout
  const { course_id, coach_id } = checkout.fields

  const isAskingCode = ref(false)
  const code = useConsumeCode(() => ({ card_id: checkout.state!.consumeCard!.id }))

  const result = useResultPage()
  const charge = useCharge({
    // Without the time: an order that went through has taken its time away, and the member would try another.
    wish: () => `private class ${coach_id} ${course_id}`,
    kind: 'booking',
    where: { title: '我的预约', address: '/pages/order/list/index' },
  })

  const { requestWechatPayment, hasReturned } = useAppPayment({
    charge,
    tellFailure: profile.tellsFailedPayment ? undefined : () => {},
  })
  const apple = profile.knowsApple ? useIapPayment({ charge }) : undefined

  async function pay(order: CreatedOrder, state: Checkout) {
    const { id, trade_info } = order
    const openResult = () => result.openAt(options.resultAddress(id))
    if (profile.isSettled(order)) return openResult()
    if (state.isPaywelfare && isDigitalOnIos(state)) return openMiniProgram(options.miniProgramPath)
    if (state.payType === 'apple') {
      const product = { ...trade_info, product_id: state.course.apple_product_id ?? '' }
      return (await apple?.compareAppleProduct(product, id)) && openResult()
    }
    const isPaid = await requestWechatPayment(trade_info?.app_order_data, id)
    // Paid or not, the result reads how the order stands. It opens at once where nothing else tells of a failure.
    const isUntold = !isPaid && !profile.tellsFailedPayment
    if (isUntold || (await hasReturned())) await openResult()
  }

  async function create(body: PrivateBookingRequest) {
    const order = await privateCourseApi.getcreate(body, hallId)
    if (order?.id) return order
    toast('预约失败')
    throw new Error('The server answered with no order')
  }

  const asks = () => classNeedsCode(checkout.state!, checkout.quote.price)

  function send(state: Checkout) {
    const chosen = { start: options.start(), remark: options.remark(), code: asks() ? code.typed : '' }
    const body = orderRequest(state, checkout.fields, chosen)
    return charge.send({
      order: () => create(body),
      takesAtOnce: state.payType === 'card' || state.isPaywelfare || toCents(checkout.quote.total) === 0,
      onAnswer(order) {
        isAskingCode.value = false
        return page.alive && pay(order, state)
      },
    })
  }

  async function submit() {
    if (!checkout.canPay || charge.busy) return
    const missing = options.missing?.()
    if (missing) {
      isAskingCode.value = false
      return toast(missing)
    }
    // The price on the screen is the price charged.
    if (checkout.isAsking) return toast('正在计算价格，请稍候')
    if (checkout.quote.failed) return checkout.quote.askAgain()
    try {
      await send(checkout.state!)
    } catch (error) {
      if (isRefusal(error)) options.onRefused?.()
      throw error
    }
  }

  /** The button: some welfare cards ask for a code first. */
  async function payCourse() {
    if (result.address) return result.open()
    if (checkout.canPay && checkout.quote.price && !charge.busy && asks()) isAskingCode.value = true
    else await submit()
  }

  return reactive({
    busy: toRef(charge, 'busy'),
    /** The order is with the studio, but its result couldn't be opened. */
    isSent: toRef(result, 'isBarred'),
    isAskingCode,
    code,
    submit,
    payCourse,
  })
}

export type PrivateOrder = ReturnType<typeof useOrder>
