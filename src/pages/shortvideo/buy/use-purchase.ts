/*
 * Takes the checkout's `state` from the pay button to a paid order. `getWeCard` chooses the way:
 * the result of a paid order, the mini program, the question for a code, or `payNow`. That sends
 * the order through `charge`, whose answer `payFor` hands to Apple or WeChat, or straight to the
 * result. `paidOrderId` is set once nothing is left to pay, and from then on no further order is
 * made.
 */
import { reactive } from 'vue'
import type { CreatedOrder } from '@/api/records/orders'
import { shortVideoApi } from '@/api/ShortVideoApi'
import type { Id } from '@/api/types'
import { openMiniProgram } from '@/hooks/outside/open-mini-program'
import { needsCode } from '@/hooks/trade/consume-cards'
import { useAppPayment } from '@/hooks/trade/use-app-payment'
import { useCharge } from '@/hooks/trade/use-charge'
import { useConsumeCode } from '@/hooks/trade/use-consume-code'
import { useIapPayment } from '@/hooks/trade/use-iap-payment'
import { onReshow, push, toast, usePage } from '@/shell'
import { buysElsewhere, orderOf, paysWithApple, toPay, type Checkout } from './checkout'
import type { useCheckout } from './use-checkout'

const openResult = (orderId: Id) => push('/pages/shortvideo/buy/detail/index', { orderId })

/** Orders the course and pays for it: with WeChat, with Apple, or partly with a welfare card. */
export function usePurchase(checkout: ReturnType<typeof useCheckout>) {
  const page = usePage()
  const { id = '' } = page.query
  /** The page stays, and its button with it: from now on that leads to the result. */
  let paidOrderId: Id = ''

  const charge = useCharge({
    // Names the course alone, so the wish stays the same whatever card or coupon is chosen.
    wish: () => `course ${id}`,
    kind: 'course',
    where: { title: '已购课程', address: '/pages/shortvideo/practice/index?type=order' },
  })
  const { requestWechatPayment, hasReturned } = useAppPayment({ charge })
  const { iap, compareAppleProduct, appleiapRestore } = useIapPayment({ charge })
  onReshow(() => iap.ready && void appleiapRestore())

  // The card is read when the code is asked for, not at setup, where there is none yet. There must
  // be one by then.
  const code = useConsumeCode(() => ({ card_id: checkout.card!.id }), 'tap')

  // `state` is the one the order was made from, so a choice changed in the meantime doesn't alter
  // how it is paid.
  async function payFor({ id: orderId, trade_info }: CreatedOrder, state: Checkout) {
    purchase.isAskingCode = false
    if (!page.alive) return
    // An order of 0 passes Apple by, also on an iPhone, and goes on to the branches below.
    if (paysWithApple(state) && trade_info?.out_trade_no && toPay(state) !== 0) {
      const product = { ...trade_info, product_id: checkout.course.value?.apple_purchase_id }
      if (!(await compareAppleProduct(product, orderId))) return
      paidOrderId = orderId
      toast('购卡成功')
    } else if (trade_info?.app_order_data) {
      // A confirmed payment is noted before the wait for the return. The result opens after the
      // return even without a confirmation, but then `paidOrderId` stays empty.
      if (await requestWechatPayment(trade_info.app_order_data, orderId)) paidOrderId = orderId
      if (await hasReturned()) await openResult(orderId)
    } else {
      // No trade number means that nothing is left to pay, so the order counts as paid.
      if (!trade_info?.out_trade_no) paidOrderId = orderId
      await openResult(orderId)
    }
  }

  async function order(state: Checkout) {
    const answer = await shortVideoApi.getOrderCreat(orderOf(state, code.typed))
    // An answer without an id must not pass for an order: the throw keeps it from `payFor`.
    if (answer?.id) return answer
    toast('支付失败')
    throw new Error('The server answered without an order')
  }

  async function payNow() {
    const { state } = checkout
    if (!state) return
    if (!purchase.isAgreed) return toast('请仔细阅读并勾选协议')
    await charge.send({
      order: () => order(state),
      // What a coupon leaves of an offer only the studio knows: it may be nothing.
      takesAtOnce: !!state.welfare || !!(state.offerId && state.coupon) || toPay(state) === 0,
      onAnswer: (answer) => payFor(answer, state),
    })
  }

  const purchase = reactive({
    charge,
    code,
    isAgreed: false,
    isAskingCode: false,
    payNow,
    /** The pay button. */
    async getWeCard() {
      // The order of the checks matters: a paid course leads to its result before anything else is
      // tried. The mini program comes before `payNow`, so it opens without the agreement being
      // ticked.
      const { state } = checkout
      if (!state || charge.busy) return
      if (paidOrderId) return openResult(paidOrderId)
      if (buysElsewhere(state)) return openMiniProgram(`/pages/shortvideo/buy/index?id=${state.course.id}`)
      if (state.welfare && needsCode(state.welfare.card)) purchase.isAskingCode = true
      else await payNow()
    },
  })
  return purchase
}
