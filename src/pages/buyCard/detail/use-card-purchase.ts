/*
 * Carries a purchase from the tap to its result. A tap enters at payCard, where nextStep chooses
 * between the mini program, the reminder, the code and the order itself. Reminder and code only
 * raise a flag here, so nowPurchase is returned for the caller to go on with. The Apple payment
 * works on the charge of the order, and isReady stays false while that charge is busy.
 */
import { computed, reactive, ref } from 'vue'
import { courseCardApi } from '@/api/CourseCardApi'
import type { CreatedOrder } from '@/api/records/orders'
import { needLogin } from '@/hooks/account/need-login'
import { openMiniProgram } from '@/hooks/outside/open-mini-program'
import {
  asksCode,
  miniProgramPath,
  nextStep,
  paysWithApple,
  purchaseRequest,
} from '@/hooks/trade/cards/card-checkout'
import { cardResultAddress } from '@/hooks/trade/cards/card-orders'
import { useCardOrder } from '@/hooks/trade/cards/use-card-order'
import { useConsumeCode } from '@/hooks/trade/use-consume-code'
import { useIapPayment } from '@/hooks/trade/use-iap-payment'
import { onReshow } from '@/shell'
import { toCents } from '@/utils/money'
import type { CardOffer } from './use-card-offer'

/** From the tap on the buy button to the result: a reminder or a code where one is due, the order, its payment. */
export function useCardPurchase(offer: CardOffer) {
  // A function, since the purchase may still be undefined when the composable is set up.
  const orgId = () => offer.purchase?.card.organization_id
  const order = useCardOrder({
    // The kind belongs to the wish: a package and a card may share an id, and "package 7" must not
    // pass for "card 7".
    wish: () => `${offer.purchase?.packageId ? 'package' : 'card'} ${offer.purchase?.card.id}`,
    waiting: '加载中',
    resultAddress: (orderId) => cardResultAddress(orderId, orgId()),
  })

  const isReminding = ref(false)
  const isAskingCode = ref(false)
  const code = useConsumeCode(() => ({ provider_id: offer.welfare.chosen[0]!.provider_id }), 'tap')
  const isReady = computed(() => Boolean(offer.quote.price) && offer.welfare.isChecked && !order.charge.busy)

  const { iap, compareAppleProduct, appleiapRestore } = useIapPayment({
    isBuyCard: true,
    charge: order.charge,
  })
  onReshow(() => iap.ready && appleiapRestore())

  async function payWithApple({ id, trade_info }: CreatedOrder) {
    const product = { ...trade_info, product_id: offer.purchase?.card.apple_product_id }
    if (await compareAppleProduct(product, id)) await order.celebrate(id)
  }

  async function nowPurchase() {
    const { purchase, quote } = offer
    if (!needLogin() || !isReady.value || order.isSent || !purchase || !quote.price) return
    // A typed code is sent only where this purchase asks for one at this price; otherwise it is
    // left out.
    const body = purchaseRequest(purchase, asksCode(purchase, quote.price) ? code.typed : undefined)
    try {
      await order.place({
        send: () => courseCardApi.createOrder(body),
        takesAtOnce: Boolean(body.consume_cards) || toCents(quote.total) === 0,
        onTaken: () => (isAskingCode.value = false),
        pay: paysWithApple(purchase) ? payWithApple : undefined,
      })
    } finally {
      // Runs after a failed order too, or no further code could be given.
      code.allowNext()
    }
  }

  function payCard() {
    const { purchase, quote } = offer
    // Comes before the check of isReady, so that a sent order still leads to its result when the
    // quote is gone.
    if (order.isSent) return order.openResult()
    if (!isReady.value || !purchase || !quote.price) return
    const steps = {
      miniProgram: () => openMiniProgram(miniProgramPath(purchase)),
      reminder: () => (isReminding.value = true),
      code: () => (isAskingCode.value = true),
      order: nowPurchase,
    }
    return steps[nextStep(purchase, quote.price)]()
  }

  return reactive({ order, isReady, isReminding, isAskingCode, code, payCard, nowPurchase })
}

export type CardPurchase = ReturnType<typeof useCardPurchase>
