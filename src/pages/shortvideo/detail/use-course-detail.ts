/*
 * Holds a course page together: it loads the course whenever the page shows, derives access and
 * footer from it, and leads on to the player, the purchase or VIP. Each of these ways asks for a
 * login first. The footer follows the course, the store's VIP flag and the offer, so none of them
 * has to be passed on by hand.
 */
import { computed, reactive, watch } from 'vue'
import type { OfferState } from '@/api/records/courses'
import { shortVideoApi, type CourseNode } from '@/api/ShortVideoApi'
import { needLogin } from '@/hooks/account/need-login'
import { refreshRights } from '@/hooks/account/refresh-rights'
import { noteFailure } from '@/hooks/asking/failures'
import { useOfferedCourse } from '@/hooks/courses/use-offered-course'
import { linkPriceIgnored } from '@/hooks/trade/apple-price'
import { isOnTop, onShow, phone, push, storage, toast, usePage, withLoading } from '@/shell'
import { useAppStore } from '@/store'
import { knownId } from '@/utils/ids'
import { isPaid, isShut, offerCounts } from '../course-rules'
import { footerOf, hasAccess } from './access'

/** A system course, and the ways from it to its lessons, to its purchase and to VIP. */
export function useCourseDetail() {
  const page = usePage()
  const store = useAppStore()
  const { course, offer, offerId, isGift } = useOfferedCourse(shortVideoApi.getDetail)
  let wasAtVip = false

  onShow(async () => {
    // After a visit to VIP the rights are renewed before the course loads. The flag falls only on
    // success, so a failed renewal is tried again at the next showing.
    if (wasAtVip) await refreshRights().then(() => (wasAtVip = false), noteFailure)
    await course.run()
  })

  // The offer is a parameter because two footers are compared below: the one shown, and the one
  // the link's offer would give.
  function footerWith(offer: OfferState) {
    return course.value && footerOf(course.value, { isGift, offer, isVip: !!store.userInfo.isShortvideoVip })
  }
  /** One that has ended is shown as such, whoever is paid. */
  const hasOffer = computed(
    () => offer.value === 'ended' || offerCounts(course.value?.discount_single, phone.os === 'ios'),
  )

  // Needs a loaded course. A lesson id of null or 0 is left out.
  function openPlayer(lessonId?: number | null) {
    const { id, practice } = course.value!
    void push('/pages/shortvideo/node/index', {
      course_id: id,
      id: lessonId || undefined,
      practice_id: practice?.id,
    })
  }

  const detail = reactive({
    course,
    showsLocked: false,
    isPractice: computed(() => !!course.value && hasAccess(course.value, isGift)),
    footer: computed(() => footerWith(hasOffer.value ? offer.value : 'none')),

    /** Opens a lesson of the directory. */
    courseNodeVideo(node: CourseNode) {
      // Without access to the course, trial lessons are the only ones that go on from here.
      if (!needLogin() || (!detail.isPractice && !node.is_trial)) return
      if (isShut(node)) return void (detail.showsLocked = true)
      const { id, order, practice } = course.value!
      // The first trial of a paid course starts a practice record. It isn't waited for: the lesson
      // opens at once, and a failure is just noted.
      const isFirstTrial = node.is_trial && isPaid(course.value!) && !order && !practice
      if (isFirstTrial) shortVideoApi.createPractice(id).catch(noteFailure)
      storage.set('complete', practice?.complete_count ?? 0)
      openPlayer(node.id)
    },

    /** Starts the course, or goes on with the lesson that was studied last. */
    async courseNodeVideos() {
      if (!needLogin()) return
      // Right after a lesson the record may still be that of before.
      await withLoading('加载中...', course.needed, { mask: false })
      // The member may have left while the course was loading; then no player is pushed over the
      // page they went to.
      if (isOnTop(page)) openPlayer(course.value?.practice?.node_last_id)
    },

    buy(withOffer = false) {
      if (!needLogin()) return
      void push('/pages/shortvideo/buy/index', {
        id: course.value?.id,
        partner_id: knownId(page.query.partner_id),
        discount_single_id: withOffer ? offerId() : undefined,
      })
    },

    toVip() {
      if (!needLogin()) return
      wasAtVip = true
      void push('/pages/users/vip/index')
    },
  })

  // True when the footer shows the full price although the link's offer is running. On an iPhone
  // an offer of 49.90 doesn't count, so the shown footer says 'price' where the offer would say
  // 'offer', and the toast explains it. A VIP sees 'vipPrice' and gets no toast.
  watch(
    () => detail.footer?.buttons === 'price' && footerWith(offer.value)?.buttons === 'offer',
    (isIgnored) => isIgnored && toast(linkPriceIgnored, { ms: 4000 }),
  )
  return detail
}
