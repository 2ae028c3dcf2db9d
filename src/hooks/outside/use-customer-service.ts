import { appConfig } from '@/config/app'
import { wechat } from '@/platform/wechat'
import { toast } from '@/shell'
import { createLogger } from '@/utils/log'

const log = createLogger('Wechat')

interface Studio {
  wechat_work_corpid: string | null
  wechat_kf_url: string | null
}

export function useCustomerService() {
  /** The chat of a studio; the app's own without one. */
  async function openCustomerServiceChat(studio?: Studio | null | '') {
    try {
      if (!(await wechat.available())) return toast('当前不支持微信')
      const chat = studio
        ? { corpid: studio.wechat_work_corpid ?? '', url: studio.wechat_kf_url ?? '' }
        : { corpid: appConfig.corpId, url: appConfig.customerServiceChatUrl }
      if (!chat.url) return toast('客服暂未开通')
      await wechat.openCustomerServiceChat(chat)
    } catch (error) {
      log.error('The customer service chat did not open:', error)
    }
  }
  return { openCustomerServiceChat }
}
