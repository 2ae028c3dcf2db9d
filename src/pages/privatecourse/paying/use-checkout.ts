import { channels } from '@/api/records/orders'
import { computed, reactive, watch } from 'vue'
import { listOf } from '@/api/answers'
import { hallCourseApi } from '@/api/HallCourseApi'
import { homeApi } from '@/api/HomeApi'
import { privateCourseApi, type PrivateCourseQuery, type PrivatePriceRequest } from '@/api/PrivateCourseApi'
import type { PrivateCourseDetail } from '@/api/records/private-classes'
import { afterLogin } from '@/hooks/account/after-login'
import { useLatest } from '@/hooks/asking/use-latest'
import { useQuote } from '@/hooks/trade/use-quote'
import { onReshow, phone, push } from '@/shell'
import { askCourseDetail } from '../course-detail'
import {
  applePriceOf,
  checkoutOf,
  isCourseCardUnavailable,
  isPayable,
  priceRequest,
  type Choice,
  type ClassFields,
  type Welfare,
} from './checkout'
import type { PayProfile } from './profiles'

/** The class that a page sells, as far as it has been chosen. */
export interface SoldClass {
  course: () => PrivateCourseQuery
  /** Length and place. */
  details: () => Omit<ClassFields, 'course_id' | 'coach_id' | 'class_mode'>
  /** Where the member is, for the price. */
  memberPoint?: () => string | undefined
  isOnline: () => boolean
  takesCards: boolean
}

/** Loads a course and what can pay for it, keeps the member's choice, and has the server work out its price. */
export function useCheckout(profile: PayProfile, sold: SoldClass) {
  const { course_id, coach_id, hall_id, class_mode } = sold.course()
  const fields = computed<ClassFields>(() => ({ course_id, coach_id, class_mode, ...sold.details() }))

  const cards = useLatest(async () => {
    if (!sold.takesCards) return []
    return listOf(await privateCourseApi.courseCard({ course_id, course_date: sold.course().date }, hall_id))
  })

  async function loadConsumeCards(biz_id: string): Promise<Welfare> {
    const { store_address_key, member_address_id } = fields.value
    const query = { biz_id, hall_id, course_id, coach_id, class_mode, store_address_key, member_address_id }
    return { ...(await hallCourseApi.memberCourseCard(query)), biz_id }
  }

  async function loadCardProvider({ coach_info }: PrivateCourseDetail) {
    const provider = coach_info && (await homeApi.getCardProvider({ org_id: coach_info.organization_id }))
    return provider?.biz_id ? loadConsumeCards(provider.biz_id) : undefined
  }
  const welfare = useLatest(loadCardProvider)

  async function loadCourseDetail() {
    const found = await askCourseDetail(sold.course())
    if (found) void Promise.all([cards.run(), welfare.run(found)])
    return found
  }
  const detail = useLatest(loadCourseDetail)

  const choice = reactive<Choice>({})
  const expected = computed(() => {
    if (!detail.value) return
    const terms = {
      course: detail.value.course_info,
      rate: fields.value.private_education_type,
      hasVenue: Boolean(fields.value.store_address_key),
      isOnline: sold.isOnline(),
      isIos: phone.os === 'ios',
      cards: cards.value ?? [],
      welfare: welfare.value,
    }
    return checkoutOf(profile, terms, choice)
  })
  /** Until the cards are known, nobody can tell which way to preselect. */
  const state = computed(() => (cards.answered || cards.failed ? expected.value : undefined))
  const applePrice = computed(() => expected.value && applePriceOf(expected.value))

  // The card that a length has made active stays so at the next.
  watch(
    () => fields.value.private_education_type,
    () => (choice.cardId = state.value?.card?.id),
  )
  // Cards that a length had barred pay again at the standard length, unless the member has chosen otherwise.
  watch(
    () => state.value && isCourseCardUnavailable(state.value),
    (_, wereBarred) => wereBarred && (choice.payType ??= 'card'),
  )

  let wasInShop = false
  function buyCard() {
    wasInShop = true
    return push('/pages/buyCard/list/index', { hall_id })
  }
  onReshow(() => {
    if (wasInShop) void cards.run()
    wasInShop = false
  })

  async function calculatePrice(body: PrivatePriceRequest) {
    const price = await privateCourseApi.getcalculate(body, hall_id)
    // A course card costs no money, whatever the answer leaves out.
    return body.payment.channel === channels.courseCard ? { actual_total: price?.actual_total ?? 0 } : price
  }
  const question = computed(
    () => state.value && priceRequest(state.value, fields.value, sold.memberPoint?.()),
  )
  const quote = useQuote(
    () => question.value,
    calculatePrice,
    'actual_total',
    () => applePrice.value,
  )
  // With other cards the price is another question.
  afterLogin(() => quote.failed && !cards.failed && quote.askAgain())

  return reactive({
    profile,
    hallId: hall_id,
    fields,
    detail,
    applePrice,
    cards,
    buyCard,
    state,
    quote,
    isAsking: computed(() => Boolean(question.value) && !quote.price && !quote.failed),
    canPay: computed(
      () => Boolean(question.value) && isPayable(state.value!) && !profile.isRefused(state.value!),
    ),
    choose: (change: Choice) => void Object.assign(choice, change),
  })
}

export type PrivateCheckout = ReturnType<typeof useCheckout>
