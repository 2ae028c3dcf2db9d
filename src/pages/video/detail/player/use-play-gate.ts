import { computed, reactive, ref, shallowRef } from 'vue'
import { recordOf } from '@/api/answers'
import { directionOf, type PlayRendition } from '@/api/records/renditions'
import { playCodes, type PaymentVerifyResult, type RecordedVideo } from '@/api/records/videos'
import { videoApi } from '@/api/VideoApi'
import { videoMemberApi } from '@/api/VideoMemberApi'
import type { ApiError } from '@/client/errors'
import { needLogin } from '@/hooks/account/need-login'
import { lacksLogin, noteFailure, tellRefusal } from '@/hooks/asking/failures'
import { useLatest } from '@/hooks/asking/use-latest'
import { useCharge } from '@/hooks/trade/use-charge'
import { onReshow, push } from '@/shell'
import { useAppStore } from '@/store'
import { gateNotice, type GateAction } from './gate-notice'

interface GateOptions {
  video: () => RecordedVideo
  /** The link calls the video a gift. Whether it is one, the server knows. */
  newMemberGift?: boolean
  partner_id?: string
  onAnswer?: () => void
}

/** Whether the member may watch a video: gives the address to play, or the notice that stands in its place. */
export function usePlayGate({ video, newMemberGift = false, partner_id, onAnswer }: GateOptions) {
  const store = useAppStore()
  const rendition = shallowRef<PlayRendition>()
  /** Who has just paid doesn't have to tap again. */
  const startsByItself = ref(false)
  const isBarred = ref(false)
  const verifyData = shallowRef<PaymentVerifyResult>()
  const errorMessage = ref('')

  async function verify() {
    const ask = async () => recordOf(await videoApi.paymentVerify(video().id, newMemberGift))
    try {
      return await ask()
    } catch (refusal) {
      if ((refusal as Error).message !== '会员未注册') throw refusal
      const isRegistered = await videoMemberApi.getMemberVideoInfo().then(() => true, noteFailure)
      return isRegistered ? ask() : undefined
    }
  }

  const verdict = useLatest(() =>
    verify().then(
      (result) => ({ result, refusal: undefined }),
      (refusal: ApiError) => ({ result: undefined, refusal }),
    ),
  )

  async function check() {
    const { result, refusal } = (await verdict.run()) ?? {}
    if (refusal) refuse(refusal)
    else if (result) accept(result)
  }

  function accept(result: PaymentVerifyResult) {
    const best = result.playList?.at(-1)
    const mayWatch = result.code === playCodes.mayWatch || (newMemberGift && best !== undefined)
    verifyData.value = result
    errorMessage.value = ''
    isBarred.value = !mayWatch
    rendition.value = mayWatch ? best : undefined
    startsByItself.value = false
    onAnswer?.()
  }

  function refuse(refusal: ApiError) {
    noteFailure(refusal)
    if (!refusal.message) return
    // A visitor is told to log in, not that the session is missing.
    errorMessage.value = lacksLogin(refusal) ? '' : refusal.message
    isBarred.value = true
    rendition.value = undefined
  }

  const charge = useCharge({
    wish: () => `video ${video().id}`,
    where: { title: '我的账户', address: '/pages/video/user/account/index' },
  })

  async function handleConfirm() {
    if (charge.busy) return
    isBarred.value = false
    await charge
      .send({
        order: () => videoApi.paymentVideo(video().id),
        onAnswer(paid) {
          rendition.value = paid?.playList?.at(-1)
          startsByItself.value = true
        },
      })
      .catch(tellRefusal)
    if (!rendition.value) await check()
  }

  const actions: Record<GateAction, () => unknown> = {
    handleLogin: needLogin,
    handleConfirm,
    handleRecharge: () => push('/pages/video/user/recharge/index', { partner_id }),
    errorConfirm() {
      isBarred.value = false
      errorMessage.value = ''
    },
  }

  const notice = computed(() => {
    if (!isBarred.value) return
    return gateNotice({
      isLogin: store.isLogin,
      isFree: video().is_free,
      verifyData: verifyData.value,
      errorMessage: errorMessage.value,
    })
  })

  // Meanwhile the member may have recharged, or paid for this very video on a page above: the server would take
  // its points again.
  onReshow(() => {
    const offer = notice.value?.action
    if (offer === 'handleConfirm' || offer === 'handleRecharge') void check()
  })

  return reactive({
    playUrl: computed(() => rendition.value?.PlayURL),
    videoDirection: computed(() => (rendition.value ? directionOf(rendition.value) : 0)),
    startsByItself,
    notice,
    busy: computed(() => verdict.busy || charge.busy),
    check,
    act: (action: GateAction) => actions[action](),
    /** Takes the player away until the next check. */
    shut: () => void (rendition.value = undefined),
  })
}
