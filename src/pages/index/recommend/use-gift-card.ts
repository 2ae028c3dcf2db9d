import { computed, reactive, ref, watch } from 'vue'
import { memberApi, type GiftPackStatus } from '@/api/MemberApi'
import { noteFailure } from '@/hooks/asking/failures'
import { openMiniProgram } from '@/hooks/outside/open-mini-program'
import { hasWechat } from '@/platform/apps'
import { push } from '@/shell'
import { useAppStore } from '@/store'
import { wholeSeconds } from '@/utils/time'
import { saysNothing, recordOf } from '@/api/answers'

/** The way to the learning pack for newcomers; first to the official account that gives it out. */
export function useGiftCard() {
  const store = useAppStore()
  const isWechatOfficial = ref(true)
  const gift_pack = ref<GiftPackStatus>({})
  const receive_status = ref(false)

  // The next member's pack is another one.
  watch(
    () => store.isLogin,
    () => {
      isWechatOfficial.value = true
      gift_pack.value = {}
      receive_status.value = false
    },
    { flush: 'sync' },
  )

  const card = computed(() => {
    const isMember = store.isLogin && !store.userInfo.is_visitor
    if (!isMember || !hasWechat()) return undefined
    if (!isWechatOfficial.value) return 'official'
    return receive_status.value ? 'gift' : undefined
  })

  async function receiveNewbieGift() {
    const received = await memberApi
      .receiveauto({ key: 'partner_gift', receive_key: 'newbie_pack' })
      .catch(noteFailure)
    if (!saysNothing(received)) loadGiftStatus()
  }

  function loadGiftStatus() {
    void memberApi.subscribes().then((names) => {
      isWechatOfficial.value = Array.isArray(names) && names.includes('wechat_service')
    }, noteFailure)
    void memberApi.getReceiveStatus({ keys: ['newbie_pack', 'veteran_pack'] }).then((pack) => {
      if (!recordOf(pack)) return
      gift_pack.value = pack
      receive_status.value = isToBeHad(pack)
    }, noteFailure)
  }

  function openGiftEntry() {
    const { key } = gift_pack.value
    if (card.value === 'official') return openMiniProgram('/pages/oa/index')
    return key ? push('/pages/users/gift_receive/detail', { key }) : push('/pages/users/gift_receive/index')
  }

  return reactive({ card, receiveNewbieGift, openGiftEntry })
}

/** Not unlocked yet, or unlocked and still of use. */
export function isToBeHad({ status, receive_time, expire_time }: GiftPackStatus): boolean {
  return !status || Boolean(receive_time && wholeSeconds(Date.now(), expire_time) >= 1)
}
