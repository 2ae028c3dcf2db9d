/*
 * Joins the course, the coupons, the welfare cards and the member's choice into one `state` from
 * which price and order are worked out. Loading the course also starts the loading of coupons and
 * cards, and `state` stays undefined until the course is there. The rest is derived, so a change
 * of offer, card or coupon reaches `state` by itself.
 */
import { computed, reactive } from 'vue'
import { listOf, recordOf } from '@/api/answers'
import { hallCourseApi } from '@/api/HallCourseApi'
import { homeApi } from '@/api/HomeApi'
import { shortVideoApi, type CourseConsumeCard } from '@/api/ShortVideoApi'
import { afterLogin } from '@/hooks/account/after-login'
import { needLogin } from '@/hooks/account/need-login'
import { refreshRights } from '@/hooks/account/refresh-rights'
import { noteFailure } from '@/hooks/asking/failures'
import { useLatest } from '@/hooks/asking/use-latest'
import { useCoupons } from '@/hooks/trade/use-coupons'
import { onShow, phone, usePage } from '@/shell'
import { useAppStore } from '@/store'
import { quietly } from '@/ums'
import { knownId } from '@/utils/ids'
import { toCents } from '@/utils/money'
import { offerCounts } from '../course-rules'
import type { Checkout } from './checkout'

/** Where they can't be had, the page does without them, and without a word. */
async function welfareCardsFor(courseId: string) {
  // Without a provider there is nothing to ask cards of, and the answer is undefined;
  // `providerList` turns that into an empty list.
  const bizId = (await quietly(() => homeApi.getCardProvider({ biz_key: 'shortVideo' })))?.biz_id
  if (!bizId) return
  const answer = await quietly(() => shortVideoApi.getCardList({ biz_id: bizId, course_id: courseId }))
  return { bizId, cards: listOf(answer?.cards) }
}

/** The course on sale, what the member has to pay for it with, and what of that they choose. */
export function useCheckout() {
  const { query } = usePage()
  const { id = '' } = query
  const store = useAppStore()
  const askedOffer = knownId(query.discount_single_id)

  /** Whatever pays for it comes with the course, also when the first opening has failed. */
  async function loadCourse() {
    // Not awaited, so the course doesn't wait for them. Both names are declared further down: this
    // must not run before the setup has got past them.
    void Promise.all([welfare.run(), coupons.load()])
    return recordOf(await shortVideoApi.getDetail(id, askedOffer ?? ''))
  }
  const course = useLatest(loadCourse)
  const welfare = useLatest(() => welfareCardsFor(id))
  const choice = reactive<{ cardId?: number; isPaywelfare: boolean }>({ isPaywelfare: false })

  const isIos = computed(() => phone.os === 'ios')
  // The offer from the link counts only if the course has one that `offerCounts` accepts.
  // Otherwise it is undefined, and the price and the order go on without it.
  const offerId = computed(() =>
    offerCounts(course.value?.discount_single, isIos.value) ? askedOffer : undefined,
  )
  const isFree = () => Boolean(offerId.value) && toCents(course.value?.discount_single?.price) === 0
  const coupons = useCoupons(
    () => hallCourseApi.coupon({ use_limit: 9 }, null),
    () => isIos.value || isFree(),
  )
  // An offer empties the list, and with it `card`. So `state.welfare` falls away even while
  // `isPaywelfare` is still true.
  const providerList = computed(() => (offerId.value ? [] : (welfare.value?.cards ?? [])))
  // Falls back to the first card when none was chosen, or when the chosen one is no longer in the
  // list.
  const card = computed(
    () => providerList.value.find((one) => one.id === choice.cardId) ?? providerList.value[0],
  )

  const state = computed((): Checkout | undefined => {
    if (!course.value) return undefined
    return {
      course: course.value,
      isIos: isIos.value,
      vip: store.userInfo.shortvideo_course,
      offerId: offerId.value,
      welfare:
        choice.isPaywelfare && card.value ? { card: card.value, bizId: welfare.value!.bizId } : undefined,
      coupon: coupons.chosen,
      partnerId: knownId(query.partner_id),
    }
  })

  // The coupon goes whichever way the switch turns, so a card and a coupon chosen earlier never
  // meet in one order.
  function setWelfare(isPaywelfare: boolean) {
    choice.isPaywelfare = isPaywelfare
    coupons.chosenId = undefined
  }

  function selectBizCard({ id }: Pick<CourseConsumeCard, 'id'>) {
    choice.cardId = id
    setWelfare(true)
  }

  // A visitor gets no course here; `afterLogin` loads it.
  onShow(({ first }) => {
    if (needLogin({ once: true }) && first) void course.run()
  })
  afterLogin(async () => {
    // The rights come first because the VIP factor from the store enters the price. A failure is
    // noted, and the course loads all the same.
    await refreshRights().catch(noteFailure)
    await course.run()
  })

  return reactive({ course, coupons, providerList, card, choice, state, setWelfare, selectBizCard })
}
