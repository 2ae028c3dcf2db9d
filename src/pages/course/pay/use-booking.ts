/*
 * Takes a priced checkout from the tap to its result page. pay either asks for a code or goes on
 * to submitBooking, which has book send the order through charge and, if money is owed, request
 * the WeChat payment. The result address is what they share: once an order has set it, later taps
 * open the result and order nothing.
 */
import { reactive, ref, toRef } from 'vue'
import { hallCourseApi } from '@/api/HallCourseApi'
import type { CreatedOrder } from '@/api/records/orders'
import { mayPass } from '@/client/errors'
import { classNeedsCode } from '@/hooks/trade/consume-cards'
import { isSettledWithoutPayment, tellUnpaid, useAppPayment } from '@/hooks/trade/use-app-payment'
import { useCharge } from '@/hooks/trade/use-charge'
import { useConsumeCode } from '@/hooks/trade/use-consume-code'
import { useResultPage } from '@/hooks/trade/use-result-page'
import { toast, usePage } from '@/shell'
import { bookingRequest, owesMoney, resultAddress } from './checkout'
import type { useCheckout } from './use-checkout'

/** Sends the booking once, has it paid, and leads to what became of it. */
export function useBooking(checkout: ReturnType<typeof useCheckout>) {
  const { query } = usePage()
  const isAskingCode = ref(false)
  // Read only when a code is wanted, as there may be no welfare card before.
  const code = useConsumeCode(() => ({ card_id: checkout.state!.consumeCard!.id }))

  const result = useResultPage()
  const charge = useCharge({
    wish: () => `booking ${query.id}`,
    kind: 'booking',
    where: { title: '我的预约', address: '/pages/order/list/index' },
    waiting: '加载中',
  })
  const { requestWechatPayment } = useAppPayment({
    charge,
    tellFailure({ code, message }) {
      // A booking's result says that nothing was paid, but not why; a waiting place has no result to say it.
      if (code === 'not-installed') toast(message)
      else if (checkout.state?.plan.current_status === 2) tellUnpaid()
    },
  })

  const asks = () => classNeedsCode(checkout.state!, checkout.quote.price)

  function book() {
    const { quote, remark } = checkout
    // A later choice makes a new state object, so this one keeps matching what was sent.
    const state = checkout.state!
    const owes = owesMoney(state, quote.price)
    const verify_code = asks() ? code.typed : ''
    const body = bookingRequest(state, { remark, verify_code, partner_id: query.partner_id })
    const send = state.plan.current_status === 2 ? hallCourseApi.queueOrder : hallCourseApi.createOrder
    const isOwed = (order: CreatedOrder) => owes && !isSettledWithoutPayment(order)

    async function order() {
      const answer = await send(body, body.hall_id)
      const trade = answer?.trade_info
      // Refuses an answer without an id, and an owed order whose trade_info has no app_order_data
      // to pay with.
      if (answer?.id && !(isOwed(answer) && trade && !trade.app_order_data)) return answer
      toast('预约失败')
      throw new Error('The server answered with nothing that can be paid')
    }

    async function onAnswer(answer: CreatedOrder) {
      const { id, trade_info } = answer
      isAskingCode.value = false
      // Set before the payment, so that a cancelled one leads to the unpaid result and not to a
      // second order.
      result.address = resultAddress(state, id, !isOwed(answer))
      if (isOwed(answer) && (await requestWechatPayment(trade_info?.app_order_data, id))) {
        result.address = resultAddress(state, id, true)
      }
      await result.open()
    }
    // True if the order itself takes something: all of it without WeChat, or a welfare card's
    // part.
    return charge.send({ order, onAnswer, takesAtOnce: !owes || state.isPaywelfare })
  }

  async function submitBooking() {
    if (result.address) return result.open()
    if (!checkout.isReady || charge.busy) return
    try {
      await book()
    } catch (error) {
      // Not awaited, since renew may wait for a dialog while the caller needs the error now.
      if (!result.address && !mayPass(error)) void checkout.renew()
      throw error
    } finally {
      code.allowNext()
    }
  }

  return reactive({
    isPayment: toRef(charge, 'busy'),
    result,
    isAskingCode,
    code,
    submitBooking,
    /** The button: some welfare cards ask for a code first. */
    pay() {
      if (checkout.isReady && !result.address && asks()) isAskingCode.value = true
      else return submitBooking()
    },
  })
}
