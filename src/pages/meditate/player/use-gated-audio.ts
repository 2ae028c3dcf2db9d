import { computed, reactive, ref, watch } from 'vue'
import { saysNothing } from '@/api/answers'
import { meditationApi } from '@/api/MeditationApi'
import { mixVideoApi } from '@/api/MixVideoApi'
import { shortVideoApi } from '@/api/ShortVideoApi'
import { ApiError } from '@/client/errors'
import { needLogin } from '@/hooks/account/need-login'
import { useBusy } from '@/hooks/asking/use-busy'
import { useOfferedCourse } from '@/hooks/courses/use-offered-course'
import { isOnTop, onReshow, replace, toast, usePage } from '@/shell'
import { useAppStore } from '@/store'
import { linkedQuery } from '@/utils/codes'
import { gateOf } from './gate'

/** A bad connection, a server in trouble or an ended session says nothing about the audio. */
const saysWithdrawn = (error: unknown) =>
  error instanceof ApiError && error.hasMessage && !error.isServerError && !error.isUnauthorized

/** The audio that the page's address names, and whether this listener may hear it. */
export function useGatedAudio() {
  const page = usePage()
  const store = useAppStore()
  const { course: detail, offer, offerId } = useOfferedCourse(askDetail)
  const [isClaiming, claimOnce] = useBusy()
  const [, collectOnce] = useBusy()
  /** The answer at hand was given for whoever is logged in now. */
  const isCurrent = ref(false)
  const isWithdrawn = ref(false)

  async function askDetail(id = '', offerId: string) {
    const hasOffer = page.query.discount_single_id !== undefined
    try {
      return await meditationApi.getAudioDetail({ id, discount_single_id: hasOffer ? offerId : undefined })
    } catch (error) {
      isWithdrawn.value = saysWithdrawn(error)
      if (isWithdrawn.value) toast('该音频已下架', { icon: 'error', ms: 2000 })
      throw error
    }
  }

  const gate = computed(() => {
    if (!detail.value || !isCurrent.value) return undefined
    const isVip = !!store.userInfo.isMeditationVip
    return gateOf(detail.value, { isLogin: store.isLogin, isVip, offer: offer.value })
  })

  async function load() {
    if (!(await detail.run())) return
    isCurrent.value = true
    // Below the login it would replace that page. It asks again when it is shown.
    if (!isOnTop(page)) return
    needLogin({ once: true })
    if (gate.value === 'vip') await replace('/pages/users/vip/index')
  }

  async function claim() {
    const course_id = linkedQuery(page.query).id ?? ''
    const order = await shortVideoApi.getOrderCreat({ course_id, discount_single_id: offerId(), from: 'app' })
    if (saysNothing(order)) return
    toast('领取成功')
    // The right is there, even if the next answer gets lost.
    detail.value!.user_course = { course_id: detail.value!.id }
    void load()
  }

  async function toggleCollect() {
    const { id, is_collect } = detail.value!
    const body = { course_id: id, course_type: 3 } as const
    await (is_collect ? mixVideoApi.getUnCollect(body) : mixVideoApi.getCollect(body))
    detail.value!.is_collect = !is_collect
  }

  watch(
    () => store.isLogin,
    () => {
      isCurrent.value = false
      void load()
    },
    { immediate: true, flush: 'sync' },
  )
  onReshow(load)

  return reactive({
    detail,
    gate,
    isWithdrawn,
    isClaiming,
    load,
    claim: () => needLogin() && claimOnce(claim, async () => (await detail.run()) && gate.value === 'claim'),
    toggleCollect: () => needLogin() && collectOnce(toggleCollect),
  })
}
