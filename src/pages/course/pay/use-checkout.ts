import { computed, reactive, ref, watch } from 'vue'
import { hallCourseApi, type BookingPriceRequest, type CoursePlan } from '@/api/HallCourseApi'
import { homeApi } from '@/api/HomeApi'
import type { Id } from '@/api/types'
import type { ApiError } from '@/client/errors'
import { needLogin } from '@/hooks/need-login'
import { useLatest } from '@/hooks/use-latest'
import { onShow, phone, storage, usePage } from '@/shell'
import { sameId } from '@/utils/ids'
import { courseMode } from '../course-mode'
import {
  chooseDefaultPayment,
  couponUse,
  firstUsable,
  placeLimit,
  priceRequest,
  type Checkout,
  type PayType,
  type Welfare,
} from './checkout'

export interface Choice {
  payType?: PayType
  cardId?: number
  couponId?: number
  consumeCardId?: number
  isPaywelfare: boolean
  amount: number
}

/** Loads what can pay for the class, keeps the member's choice, and has the server work out its price. */
export function useCheckout() {
  const { query, onGone } = usePage()
  const id = query.id ?? ''

  const plan = useLatest(() => hallCourseApi.courseDetail(id))
  const account = useLatest((of: CoursePlan) => hallCourseApi.accountDetail(of.organization_id))
  const cards = useLatest(
    async (of: CoursePlan) => (await hallCourseApi.courseCard({ course_plan_id: id }, of.hall_id)) ?? [],
  )
  const coupons = useLatest(async (of: CoursePlan) => {
    const { price: course_price, hall_id } = of
    return (await hallCourseApi.coupon({ course_price, hall_id, use_limit: couponUse(of) }, hall_id)) ?? []
  })
  const welfare = useLatest(async (of: CoursePlan): Promise<Welfare | undefined> => {
    const { organization_id: org_id, hall_id } = of
    const biz_id = query.biz_id || (await homeApi.getCardProvider({ org_id }))?.biz_id
    if (!biz_id) return undefined
    return { biz_id, ...(await hallCourseApi.memberCourseCard({ biz_id, course_plan_id: id, hall_id })) }
  })

  const choice = reactive<Choice>({ isPaywelfare: false, amount: 1 })
  /** Whoever pays in another way begins with one place again. */
  const choose = (change: Partial<Choice>) => void Object.assign(choice, { amount: 1 }, change)

  const checkout = computed<Checkout | undefined>(() => {
    if (!plan.value) return undefined
    const held = cards.value ?? []
    const offered = welfare.value?.cards
    const state: Checkout = {
      plan: plan.value,
      cards: held,
      balance: account.value?.balance ?? 0,
      welfare: welfare.value,
      isIos: phone.os === 'ios',
      isStudio: courseMode(plan.value) === '1',
      ...choice,
      card: held.find((card) => card.id === choice.cardId && !card.leave) ?? firstUsable(held),
      coupon: coupons.value?.find(({ member_coupon_id }) => member_coupon_id === choice.couponId),
      consumeCard: offered?.find((card) => card.id === choice.consumeCardId) ?? offered?.[0],
    }
    // The limit may come later than the wish.
    return { ...state, amount: Math.min(choice.amount, placeLimit(state)) }
  })

  /** The same question keeps its answer. */
  const question = computed<BookingPriceRequest | undefined>((before) => {
    const next = checkout.value && priceRequest(checkout.value)
    return JSON.stringify(next) === JSON.stringify(before) ? before : next
  })
  const price = useLatest(async (asked: BookingPriceRequest) => {
    try {
      return await hallCourseApi.calculate(asked, asked.hall_id)
    } catch (error) {
      // The coupon doesn't go with this way to pay. Without it there is another question to ask.
      const isRefused = (error as ApiError).code === 'WELFARE_COUPON_LIMIT'
      if (isRefused && asked === question.value) choose({ couponId: undefined })
      throw error
    }
  })
  const askPrice = () => void (question.value && price.run(question.value))
  watch(question, askPrice)

  async function load() {
    const found = await plan.run()
    if (!found) return
    for (const means of [account, coupons, welfare]) void means.run(found)
    await loadCards()
  }

  /** A choice that can still pay stays as it is. */
  async function loadCards() {
    const held = plan.value && (await cards.run(plan.value))
    if (held && !question.value) choose({ payType: chooseDefaultPayment(held) })
  }

  /** What the chooser handed back: a coupon, perhaps one that was redeemed there, or the wish for none. */
  async function takeCoupon(chosen: Id) {
    if (plan.value) await coupons.run(plan.value)
    const coupon = coupons.value?.find(({ member_coupon_id }) => sameId(member_coupon_id, chosen))
    choose({
      couponId: coupon?.member_coupon_id,
      payType: coupon ? 'balance' : 'wechat',
      isPaywelfare: false,
    })
  }

  // What was written and chosen for another class.
  storage.remove('remark')
  storage.remove('active')
  onGone(() => storage.remove('remark'))

  const remark = ref('')
  onShow(() => {
    remark.value = storage.get('remark') ?? ''
    const chosen = storage.get<Id>('active')
    // Taken once, so that a way to pay chosen since then isn't changed behind the member's back.
    storage.remove('active')
    if (chosen !== undefined) void takeCoupon(chosen)
    if (needLogin({ once: true })) void (plan.value ? loadCards() : load())
  })

  return reactive({
    plan,
    cards,
    coupons,
    price,
    state: checkout,
    remark,
    load,
    loadCards,
    choose,
    askPrice,
    /** The price on the screen is the server's answer to what is chosen now. */
    isPriced: computed(() => question.value !== undefined && !price.busy && !price.failed && !coupons.busy),
  })
}
