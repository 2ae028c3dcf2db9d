/*
 * Decides which gift card a member sees and where a tap on it leads. Receiving the gift comes
 * first; only an answer that says something starts the two requests, for subscriptions and for the
 * pack, from which the card is computed. Until they answer no card shows. The card also follows
 * the login and whether WeChat is there.
 */
import { computed, reactive } from 'vue'
import { listOf, recordOf, saysNothing } from '@/api/answers'
import { memberApi, type GiftPackStatus } from '@/api/MemberApi'
import { noteFailure } from '@/hooks/asking/failures'
import { useLatest } from '@/hooks/asking/use-latest'
import { openMiniProgram } from '@/hooks/outside/open-mini-program'
import { hasWechat } from '@/platform/apps'
import { push } from '@/shell'
import { useAppStore } from '@/store'
import { wholeSeconds } from '@/utils/time'

/** The way to the learning pack for newcomers; first to the official account that gives it out. */
export function useGiftCard() {
  const store = useAppStore()
  const names = useLatest(memberApi.subscribes)
  const pack = useLatest(async (): Promise<GiftPackStatus | undefined> => {
    const status = await memberApi.getReceiveStatus({ keys: ['newbie_pack', 'veteran_pack'] })
    // An answer that holds no record leaves the pack known so far in place.
    return recordOf(status) ?? pack.value
  })

  const card = computed(() => {
    const isMember = store.isLogin && !store.userInfo.is_visitor
    if (!isMember || !hasWechat()) return undefined
    // The official account goes before the gift. Without the check for an answer, a list still on
    // its way would look like a missing subscription and show this card too early.
    if (names.answered && !listOf(names.value).includes('wechat_service')) return 'official'
    return pack.value && isToBeHad(pack.value) ? 'gift' : undefined
  })

  async function receiveNewbieGift() {
    // A failure is noted and not thrown on, so callers need no catch of their own.
    const received = await memberApi
      .receiveauto({ key: 'partner_gift', receive_key: 'newbie_pack' })
      .catch(noteFailure)
    if (saysNothing(received)) return
    // Asked after receiving, so that the answers can take the gift into account; neither is waited
    // for.
    void names.run()
    void pack.run()
  }

  function openGiftEntry() {
    if (card.value === 'official') return openMiniProgram('/pages/oa/index')
    // Without a key there is no single pack to open, so the general gift page opens instead.
    const key = pack.value?.key
    return key ? push('/pages/users/gift_receive/detail', { key }) : push('/pages/users/gift_receive/index')
  }

  return reactive({ card, receiveNewbieGift, openGiftEntry })
}

/** Not unlocked yet, or unlocked and still of use. */
export function isToBeHad({ status, receive_time, expire_time }: GiftPackStatus): boolean {
  // A missing status counts as not unlocked. Once it is set, the pack needs a receive_time and at
  // least one whole second before it expires: { status: 1 } alone gives false.
  return !status || Boolean(receive_time && wholeSeconds(Date.now(), expire_time) >= 1)
}
