/*
 * Holds the card or package on sale together with the way it is to be paid, and asks the server
 * for the matching price. A login loads the card, and with it the coupons; the loaded card then
 * starts the check for welfare cards. The choices meet in the computed purchase, from which the
 * request for the quote is built. The storage key is_install keeps a plan while the page is
 * covered, and is read when it shows again.
 */
import { computed, reactive, ref, watch } from 'vue'
import { recordOf } from '@/api/answers'
import { courseCardApi, type CardPriceRequest, type CardSpec } from '@/api/CourseCardApi'
import { hallCourseApi } from '@/api/HallCourseApi'
import type { Id } from '@/api/types'
import { needLogin } from '@/hooks/account/need-login'
import { useLatest } from '@/hooks/asking/use-latest'
import { onlineHall } from '@/hooks/online-hall'
import { atApplePrice, linkPriceIgnored } from '@/hooks/trade/apple-price'
import { paysWithApple, priceRequest, type Purchase } from '@/hooks/trade/cards/card-checkout'
import { orderOrigin } from '@/hooks/trade/order-origin'
import { useCoupons } from '@/hooks/trade/use-coupons'
import { useQuote } from '@/hooks/trade/use-quote'
import { useWelfareCards } from '@/hooks/trade/cards/use-welfare-cards'
import { onShow, phone, push, storage, usePage, type Query } from '@/shell'
import { useAppStore } from '@/store'
import { parseScannedLink } from '@/utils/codes'
import { knownId, sameId } from '@/utils/ids'

/** What the address says itself counts before what a scanned link in it says. */
function readAddress(query: Query) {
  const link = parseScannedLink(query.q)
  const either = (key: string) => knownId(query[key]) ?? knownId(link[key])
  return {
    id: either('id') ?? '',
    givenHall: either('hall_id'),
    discountId: either('temporary_discount_id'),
    packageId: knownId(query.promotion_id),
    linkedPlan: knownId(query.installment_id),
  }
}

/** The card on sale, how the member wants to pay for it, and the server's price for that. */
export function useCardOffer() {
  const { query } = usePage()
  const { id, givenHall, discountId, packageId, linkedPlan } = readAddress(query)
  const isStudio = storage.get('course_mode') === '1'
  // Replaces what an earlier visit left, or else onShow could take up the plan of another card.
  storage.set('is_install', linkedPlan)
  storage.set('isFromMP', Boolean(linkedPlan))

  const hallId = ref<Id>(givenHall ?? '')
  const planId = ref<Id | undefined>(linkedPlan)
  const welfare = useWelfareCards(knownId(query.biz_id))
  // Computed because the hall may only become known while the card is loading.
  const sale = computed(() => ({
    packageId,
    hallId: hallId.value,
    isIos: phone.os === 'ios',
    isStudio,
    welfare,
  }))

  const coupons = useCoupons(
    () => hallCourseApi.coupon({ use_limit: isStudio ? 3 : '3,8' }, hallId.value),
    () => paysWithApple(sale.value),
  )

  async function loadCardDetail() {
    // The hall must be settled first, as the requests for coupons and for a single card carry it;
    // one from the address is kept.
    hallId.value ||= (await onlineHall()) ?? ''
    if (hallId.value) void coupons.load()
    if (packageId) return recordOf(await courseCardApi.promotionDetail({ id: packageId }))
    const asked = {
      id,
      from: orderOrigin().from,
      temporary_discount_id: discountId,
      installment_id: planId.value,
    }
    return recordOf(await courseCardApi.getCardDetail(asked, hallId.value))
  }
  const card = useLatest(loadCardDetail)

  function checkCardProvider({ id, organization_id: org_id, hall_id }: CardSpec) {
    // A package is checked against the hall it names itself, a single card against the hall of
    // this page.
    const goods = packageId
      ? { promotion_id: packageId, hall_id: hall_id ?? '' }
      : { course_card_spec_id: id, hall_id: hallId.value }
    return welfare.load(org_id, (biz_id) => courseCardApi.MemberCardList({ biz_id, org_id, ...goods }))
  }
  watch(
    () => card.value,
    (loaded, before) => {
      if (loaded) void checkCardProvider(loaded)
      // The first price is asked as soon as there is a card.
      if (before) void quote.askAgain()
    },
  )

  const purchase = computed<Purchase | undefined>(() => {
    if (!card.value) return undefined
    // Coupon, plan and discount are left out for Apple, so nothing built from this purchase can
    // lower the price by them.
    if (paysWithApple(sale.value)) return { ...sale.value, card: atApplePrice(card.value) }
    const plan = card.value.plan?.find(({ id }) => sameId(id, planId.value))
    // A planId that the card doesn't list finds no plan, and the card is then bought as a whole.
    return { ...sale.value, card: card.value, coupon: coupons.chosen, plan, discountId }
  })
  // The card is there by now: a request is only made from a purchase, and that needs a card.
  const calculateCardPrice = (asked: CardPriceRequest) =>
    courseCardApi.getCalculate(asked, card.value!.organization_id)
  const quote = useQuote(
    () => purchase.value && priceRequest(purchase.value),
    calculateCardPrice,
    'actual_price',
    () => (paysWithApple(sale.value) ? purchase.value?.card.price : undefined),
  )

  /** Why a link that promised a lower price doesn't keep it. */
  const linkError = computed(() => {
    // The server's own reason goes first. The general one waits for the check of the welfare
    // cards, which are part of the sale that paysWithApple is given.
    if (card.value?.temporary_discount_error) return card.value.temporary_discount_error
    const isIgnored =
      (discountId || linkedPlan) && card.value && welfare.isChecked && paysWithApple(sale.value)
    return isIgnored ? linkPriceIgnored : ''
  })

  /** A coupon and welfare cards don't pay together. */
  function selectBizCard(ids: number[]) {
    coupons.chosenId = undefined
    welfare.choose(ids)
  }

  function jumpsMent() {
    if (!purchase.value?.plan) {
      coupons.chosenId = undefined
      return push('/pages/buyCard/detail/installment', { spec_id: card.value?.id, hall_id: hallId.value })
    }
    // Clearing planId takes the plan out of the purchase, so the card needn't be loaded again.
    planId.value = undefined
    // A plan that came with the link is only put aside.
    if (!linkedPlan) storage.remove('is_install')
  }

  const store = useAppStore()
  // Loads at once for a member who is logged in already, otherwise as soon as the login comes.
  watch(
    () => store.isLogin,
    (isLogin) => isLogin && card.run(),
    { immediate: true },
  )
  onShow(({ first }) => {
    // The first show is left to the watcher above; needLogin stands before that test, so it is
    // called then too.
    if (!needLogin({ once: true }) || first) return
    const storedPlan = storage.get<Id>('is_install')
    if (storedPlan) {
      // Set before the run, because the request for the card carries it as installment_id.
      planId.value = storedPlan
      void card.run()
    } else if (hallId.value) void coupons.load()
    // A purchase in between may have emptied a welfare card that is still chosen.
    if (welfare.chosen.length) void quote.askAgain()
  })

  return reactive({ card, purchase, quote, coupons, welfare, linkError, selectBizCard, jumpsMent })
}

export type CardOffer = ReturnType<typeof useCardOffer>
