import { computed, reactive, ref, watch } from 'vue'
import { hallCourseApi, type BookingPriceRequest } from '@/api/HallCourseApi'
import type { Id } from '@/api/types'
import type { ApiError } from '@/client/errors'
import { needLogin } from '@/hooks/account/need-login'
import { useBusy } from '@/hooks/asking/use-busy'
import { useLatest } from '@/hooks/asking/use-latest'
import { useQuote } from '@/hooks/trade/use-quote'
import { newCoupons } from '@/hooks/trade/new-coupons'
import { dialog, onShow, phone, storage, usePage } from '@/shell'
import { courseMode, listMode } from '../course-mode'
import {
  canPay,
  chooseDefaultPayment,
  firstUsable,
  placeLimit,
  priceRequest,
  type Checkout,
  type PayType,
} from './checkout'
import { usePaymentMeans } from './use-payment-means'

export interface Choice {
  payType?: PayType
  cardId?: number
  /** -1: the member wants none. */
  couponId?: number
  consumeCardId?: number
  isPaywelfare: boolean
  amount: number
}

/** Keeps how the member wants to pay for the class, and has the server work out the price of it. */
export function useCheckout() {
  const { plan, account, cards, coupons, welfare, load } = usePaymentMeans()
  // What is visited on the way stores a mode of its own.
  const list = listMode()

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
      awaitsCards: !cards.value,
      balance: account.answered ? account.value?.balance || 0 : undefined,
      welfare: welfare.value,
      isIos: phone.os === 'ios',
      isStudio: courseMode(plan.value, list) === '1',
      ...choice,
      card: held.find((card) => card.id === choice.cardId && !card.leave) ?? firstUsable(held),
      coupon: coupons.value?.find(({ member_coupon_id }) => member_coupon_id === choice.couponId),
      consumeCard: offered?.find((card) => card.id === choice.consumeCardId) ?? offered?.[0],
    }
    // The limit may come later than the wish.
    return { ...state, amount: Math.min(choice.amount, placeLimit(state)) }
  })

  const question = computed(() => checkout.value && priceRequest(checkout.value))
  async function calculate(asked: BookingPriceRequest) {
    try {
      return await hallCourseApi.calculate(asked, asked.hall_id)
    } catch (error) {
      // The coupon doesn't go with this way to pay. Without it there is another question to ask.
      const isRefused = (error as ApiError).code === 'WELFARE_COUPON_LIMIT'
      if (isRefused && asked.privileges?.[0]?.id === choice.couponId) choose({ couponId: undefined })
      throw error
    }
  }
  const quote = useQuote(() => question.value, calculate)

  // A choice that can still pay stays as it is.
  watch(
    () => cards.value,
    (held) => held && !question.value && choose({ payType: chooseDefaultPayment(held) }),
  )

  const [isReloading, once] = useBusy()
  /** For whatever got no answer. */
  const reload = () =>
    once(async () => {
      await load()
      await quote.askAgain()
    })

  /** The price on the screen is the server's answer to what is chosen now. */
  const isPriced = computed(() => {
    const isCouponComing = coupons.busy && Number(choice.couponId) > 0 && !checkout.value?.coupon
    return quote.price !== undefined && !isReloading.value && !isCouponComing
  })
  const isReady = computed(() => isPriced.value && canPay(checkout.value!, quote.price))

  /**
   * After a refusal: something was taken, used up or changed since the page has asked. The next tap must not pay for
   * something else than the last one without a word.
   */
  async function renew() {
    const offer = () => JSON.stringify([plan.value?.current_status, question.value, quote.last?.actual_total])
    const before = offer()
    await reload()
    if (!isReady.value || offer() === before) return
    await dialog({ content: '名额或价格有变动，请确认后再支付', confirm: '知道了', cancel: false })
  }

  /** What the chooser handed back. It may list a coupon that was redeemed since this page has asked. */
  async function takeCoupon(chosen: Id) {
    const couponId = Number(chosen)
    choose({ couponId, payType: couponId > 0 ? 'balance' : 'wechat', isPaywelfare: false })
    const isMissing = () => choice.couponId === couponId && !checkout.value?.coupon
    if (couponId < 0 || !plan.value || !isMissing()) return
    void coupons.run(plan.value)
    // Another question may overtake this one.
    await coupons.needed().catch(() => {})
    if (isMissing()) choose({ couponId: undefined, payType: 'wechat' })
  }
  // Redeemed in the chooser, or bought behind it.
  newCoupons.onTold(() => plan.value && coupons.run(plan.value))

  // What was written and chosen for another class.
  storage.remove('remark')
  storage.remove('active')
  usePage().onGone(() => storage.remove('remark'))

  const remark = ref('')
  const guide = useLatest(hallCourseApi.getArticleDetail)
  onShow(() => {
    storage.set('course_mode', list)
    void guide.run()
    remark.value = storage.get('remark') ?? ''
    const chosen = storage.get<Id>('active')
    // Taken once, so that a way to pay chosen since then isn't changed behind the member's back.
    storage.remove('active')
    if (chosen !== undefined) void takeCoupon(chosen)
    if (!needLogin({ once: true })) return
    const isWhole = ![account, coupons, welfare].some(({ failed }) => failed)
    void (plan.value && isWhole ? cards.run(plan.value) : load())
    if (quote.failed) void quote.askAgain()
  })

  return reactive({
    plan,
    cards,
    coupons,
    quote,
    state: checkout,
    remark,
    guide,
    isPriced,
    isReady,
    choose,
    reload,
    renew,
  })
}
