import type { MeditationDetail } from '@/api/MeditationApi'
import { holdsRight, type OfferState } from '@/api/records/courses'

/** What stands between a listener and an audio: nothing, the login, the VIP page, a free claim or its end. */
export type Gate = 'open' | 'login' | 'vip' | 'claim' | 'offerEnded'

export interface Listener {
  isLogin: boolean
  isVip: boolean
  /** The offer that their link names. */
  offer: OfferState
}

export function gateOf(audio: Pick<MeditationDetail, 'pay_type' | 'user_course'>, listener: Listener): Gate {
  if (listener.isLogin && (listener.isVip || holdsRight(audio.user_course))) return 'open'
  if (listener.offer === 'running') return 'claim'
  if (listener.offer === 'ended' && audio.pay_type) return 'offerEnded'
  if (!listener.isLogin) return 'login'
  return audio.pay_type ? 'vip' : 'open'
}
