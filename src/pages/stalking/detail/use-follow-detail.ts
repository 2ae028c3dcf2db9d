import { computed, reactive, watch } from 'vue'
import { saysNothing } from '@/api/answers'
import { followCourseApi, type FollowDetail } from '@/api/FollowCourseApi'
import { shortVideoApi } from '@/api/ShortVideoApi'
import { needLogin } from '@/hooks/account/need-login'
import { refreshRights } from '@/hooks/account/refresh-rights'
import { noteFailure } from '@/hooks/asking/failures'
import { useBusy } from '@/hooks/asking/use-busy'
import { useOfferedCourse } from '@/hooks/courses/use-offered-course'
import { isOnTop, onShow, push, toast, usePage } from '@/shell'
import { useAppStore } from '@/store'
import { quietly } from '@/ums'
import { gateOf, isFollowVip } from './gate'

/** A follow-along course, and what stands between the member and its player. */
export function useFollowDetail() {
  const page = usePage()
  const store = useAppStore()
  const { course, offer, offerId, isGift } = useOfferedCourse(followCourseApi.getDetail)
  const [busy, once] = useBusy()

  async function claim({ id }: FollowDetail) {
    const order = await shortVideoApi.getOrderCreat({
      course_id: id,
      discount_single_id: offerId(),
      from: 'app',
    })
    if (saysNothing(order)) return
    toast('领取成功')
    await course.run()
  }

  /** The player needs a practice: a stashed study has one, else the member joins. */
  async function start({ id, enable, nodes }: FollowDetail) {
    if (!enable) return toast('课程已下线')
    const stash = await shortVideoApi.studyStash({ course_id: id })
    if (!stash?.practice_id && saysNothing(await shortVideoApi.createPractice(id))) return
    if (isOnTop(page))
      await push('/pages/stalking/play/index', { mode: detail.mode, id, node: !!nodes?.length })
  }

  const actions = { claim, start, vip: () => push('/pages/users/vip/index') }

  const gate = computed(() => {
    const visit = { isGift, offer: offer.value, isVip: isFollowVip(store.userInfo) }
    return course.value && gateOf(course.value, visit)
  })

  const detail = reactive({
    course,
    gate,
    busy,
    mode: 'study' as 'study' | 'stalking',
    async act() {
      if (!gate.value || !needLogin()) return
      const { action } = gate.value
      await once(async () => {
        // Just after a login the button may still be the visitor's.
        const current = await course.needed()
        if (current && gate.value?.action === action) await actions[action](current)
      }, course.run)
    },
  })

  // A visitor who logs in may hold a right to it, or have collected it.
  watch(
    () => store.isLogin,
    () => course.replace(),
    { immediate: true },
  )
  onShow(() => {
    if (store.isLogin) quietly(refreshRights).catch(noteFailure)
  })
  return detail
}
