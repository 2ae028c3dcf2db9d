/*
 * Runs the checkout for a card's next period. Welfare cards are loaded first, the choice among
 * them shapes the request, and the same request serves both the quote and the payment. The order
 * remembers whether it was sent; from then on the confirm button only opens the result. Loading
 * and quoting are repeated after a login, because both depend on the member.
 */
import { computed, reactive, ref } from 'vue'
import { courseCardApi } from '@/api/CourseCardApi'
import type { RenewalInfo } from '@/api/records/course-cards'
import type { Id } from '@/api/types'
import { afterLogin } from '@/hooks/account/after-login'
import { leavesWelfareUnused, renewalRequest } from '@/hooks/trade/cards/card-checkout'
import type { HeldInstallments } from '@/hooks/trade/cards/held-installments'
import { useCardOrder } from '@/hooks/trade/cards/use-card-order'
import { useWelfareCards } from '@/hooks/trade/cards/use-welfare-cards'
import { useQuote } from '@/hooks/trade/use-quote'
import { formatAddress, parseAddress } from '@/shell'
import { toCents } from '@/utils/money'

/** Pays the next period of a card, in part with welfare cards where they may. */
export function useRenewal(period: RenewalInfo, card: NonNullable<HeldInstallments['cardInfo']>) {
  const { org_id } = card

  const welfare = useWelfareCards()
  const loadWelfare = () =>
    welfare.load(org_id, (biz_id) =>
      courseCardApi.installCard({ biz_id, installments_id: period.id, ...card }),
    )
  void loadWelfare()
  // Both must hold: the period accepts welfare cards and the member has some to offer.
  const takesWelfare = computed(() => period.is_consume_card === 1 && welfare.offered.length > 0)

  // Built anew at each call, so it follows the cards ticked at that moment.
  const request = () => renewalRequest(period.id, welfare)
  const quote = useQuote(request, (asked) => courseCardApi.cardcalculate(asked, org_id), 'actual_total')
  afterLogin(() => Promise.all([loadWelfare(), quote.askAgain()]))
  // Ids of the cards that the server suggests, reduced to those really on offer. An entry without
  // an id falls back to its card_id: { detail: { card_id: 702 } } gives 702 if that card is
  // offered.
  const proposed = computed(() => {
    const ids = (quote.last?.pre_privileges ?? []).map(({ id, detail }) => id ?? detail?.card_id)
    return ids.filter((id): id is number => welfare.offered.some((offered) => offered.id === id))
  })

  const resultAddress = (orderid: Id, install?: boolean) =>
    formatAddress(parseAddress('pages/users/course_card/detail/result', { orderid, org_id, install }))
  const order = useCardOrder({
    wish: () => `renewal ${period.id}`,
    resultAddress,
    isUnique: true,
  })

  const isReminding = ref(false)
  // A sent order stays ready even without a price, so that the button can still lead to its
  // result.
  const isReady = computed(() => !order.charge.busy && (order.isSent || Boolean(quote.price)))

  async function pay() {
    // isReady alone isn't enough here, as it is also true once the order has been sent.
    if (!isReady.value || order.isSent) return
    // Taken once, so that the body sent and the takesAtOnce flag speak of the same choice, even if
    // a tick changes meanwhile. The flag is set when welfare cards are used or the total is zero.
    const body = request()
    await order.place({
      send: () => courseCardApi.payinstallments(body, org_id),
      takesAtOnce: Boolean(body.consume_cards) || toCents(quote.total) === 0,
    })
  }

  // The confirm button's way: a sent order goes to its result, unused welfare cards raise the
  // reminder, and anything else pays. Calling pay directly skips the reminder.
  function handleConfirmPay() {
    if (order.isSent) return order.openResult()
    if (takesWelfare.value && leavesWelfareUnused(welfare)) isReminding.value = true
    else return pay()
  }

  return reactive({
    welfare,
    takesWelfare,
    proposed,
    quote,
    order,
    isReady,
    isReminding,
    pay,
    handleConfirmPay,
  })
}
