import { computed, reactive, ref } from 'vue'
import { courseCardApi } from '@/api/CourseCardApi'
import type { InstallmentPlan } from '@/api/records/course-cards'
import type { Id } from '@/api/types'
import { useLatest } from '@/hooks/asking/use-latest'
import { paysWithApple } from '@/hooks/trade/cards/card-checkout'
import { heldInstallments } from '@/hooks/trade/cards/held-installments'
import { orderOrigin } from '@/hooks/trade/order-origin'
import { back, pages, phone, replace, storage, usePage } from '@/shell'
import { parseScannedLink } from '@/utils/codes'
import { knownId, sameId } from '@/utils/ids'

type Plan = Partial<InstallmentPlan>

/** The ways to pay a card in instalments, to choose from; or, only to read, the plan of a card that is held. */
export function useInstallmentChoice() {
  const { query } = usePage()
  const link = query.q ? parseScannedLink(query.q) : undefined
  const { spec_id = '', hall_id = '' } = { ...query, ...link }
  // What the page of a held card has left behind says nothing of a card on sale.
  const held = link || spec_id ? undefined : heldInstallments.read()
  const isFromMP = Boolean(link ?? storage.get('isFromMP'))
  const givenPlan = knownId(link ? link.installment_id : storage.get<Id>('is_install'))

  async function loadPlans(): Promise<{ isCounted: boolean; plans: Plan[] } | undefined> {
    if (held) {
      const plan = { items: held.installment_list, performance_price: query.performance_price }
      return { isCounted: query.card_type === '1', plans: [plan] }
    }
    const asked = { id: spec_id, from: orderOrigin().from, installment_id: givenPlan }
    const { type, plan: plans } = await courseCardApi.getCardDetail(asked, hall_id)
    if (!plans?.length) return undefined
    const given = plans.find(({ id }) => sameId(id, givenPlan))
    return { isCounted: type === 1, plans: given ? [given] : plans }
  }
  const offer = useLatest(loadPlans)
  const openCard = (installment_id?: Id) =>
    replace('/pages/buyCard/detail/index', { id: spec_id, hall_id, installment_id })

  // Apple takes no instalments. The card's page says so, and names the price.
  const isStudio = storage.get('course_mode') === '1'
  if (!held && paysWithApple({ isIos: phone.os === 'ios', isStudio })) void openCard(givenPlan)
  else void offer.run()

  const index = ref(0)
  const plan = computed(() => offer.value?.plans[index.value])

  function selectMent() {
    const installment_id = plan.value?.id
    storage.set('is_install', installment_id)
    const below = pages().at(-2)
    // A link may have come while the member looked at another card.
    const isAboveCard =
      below?.route === 'pages/buyCard/detail/index' && (!link || sameId(below.query.id, spec_id))
    return isAboveCard ? back() : openCard(installment_id)
  }

  return reactive({
    offer,
    index,
    plan,
    isReadOnly: Boolean(held),
    hasChoice: computed(() => !isFromMP && Number(offer.value?.plans.length) > 1),
    selectMent,
  })
}
