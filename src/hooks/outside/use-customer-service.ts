import type { Hall } from '@/api/records/classes'
import { appConfig } from '@/config/app'
import { wechat } from '@/platform/wechat'
import { toast } from '@/shell'
import { createLogger } from '@/utils/log'

const log = createLogger('Wechat')

type Studio = Pick<Hall, 'wechat_work_corpid' | 'wechat_kf_url' | 'config_type'>

/** A studio may have no chat of its own, or the picture of a code to scan in its place. */
const chatOf = ({ wechat_work_corpid: corpid, wechat_kf_url: url, config_type }: Studio) =>
  corpid && url && config_type !== 2 ? { corpid, url } : undefined

export function useCustomerService() {
  /** The chat of a studio; the app's own where that has none. */
  async function openCustomerServiceChat(studio?: Studio | null | '') {
    try {
      if (!(await wechat.available())) return toast('当前不支持微信')
      const chat = (studio && chatOf(studio)) || {
        corpid: appConfig.corpId,
        url: appConfig.customerServiceChatUrl,
      }
      if (!chat.url) return toast('客服暂未开通')
      await wechat.openCustomerServiceChat(chat)
    } catch (error) {
      log.error('The customer service chat did not open:', error)
    }
  }
  return { openCustomerServiceChat }
}
