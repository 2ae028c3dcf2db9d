import { watch } from 'vue'
import { appConfig } from '@/config/app'
import type { WelfareCards } from '@/hooks/trade/cards/use-welfare-cards'
import { dialog, formatAddress, isOnTop, onShow, push, usePage } from '@/shell'

/** Tells a member who could have welfare cards where to get them. The provider's page leads back to this one. */
export function useWelfareInvitation(welfare: WelfareCards) {
  const page = usePage()
  let isTold = false

  /** Waits while another page lies above, as the login does when a visitor's card arrives. */
  async function invite() {
    if (!welfare.isInvited || !appConfig.new_wale || isTold || !isOnTop(page)) return
    isTold = true
    const isInterested = await dialog({
      content: '您满足购卡耗卡条件，可点击下方按钮【去了解】进入活动详情并参与耗卡活动',
      confirm: '去了解',
      cancel: '不参与，继续购卡',
    })
    const url = `${appConfig.new_wale}?redirect_url=${encodeURIComponent(formatAddress(page))}`
    if (isInterested) await push('/pages/webview/index', { url })
  }
  watch(() => welfare.isInvited, invite)
  onShow(() => void invite())
}
