import { appleIap } from '@/platform/apple-iap'
import { casting } from '@/platform/casting/casting'
import { im, type ImClient } from '@/platform/chat/im'
import { rtc } from '@/platform/live/rtc'
import { login } from '@/platform/login'
import { payment } from '@/platform/payment'
import { permissions } from '@/platform/permissions'
import { push } from '@/platform/push'
import { ServiceError } from '@/platform/service'
import { updates } from '@/platform/updates'
import { wechat } from '@/platform/wechat'
import { backOrHome, explain } from '@/shell'

const missing = (what: string) => new ServiceError('unavailable', `当前版本不支持${what}`)

function tell(what: string) {
  const error = missing(what)
  void explain(error.message)
  return error
}

const refuse = (what: string) => () => Promise.reject(tell(what))

/** The app logs in to chat by itself and is refused without a word. Only the chat of a class opens at a member's tap. */
function refusingChat() {
  const own = {
    isMissing: true,
    on() {},
    off() {},
    registerPlugin() {},
    getConversationProfile: refuse('聊天'),
  }
  return new Proxy(own, {
    get: (own, name) => Reflect.get(own, name) ?? (() => Promise.reject(missing('聊天'))),
  }) as unknown as ImClient
}

/** Only the local studio believes a stand-in. Against any other server, what nobody has handed in says so. */
export function dropStandIns() {
  payment.fallBackTo({ wechat: refuse('微信支付') })
  appleIap.fallBackTo({ pay: refuse('Apple 支付'), unfinished: async () => [] })
  login.fallBackTo({ authorize: refuse('此登录方式') })
  wechat.fallBackTo({
    share: refuse('微信分享'),
    launchMiniProgram: refuse('打开小程序'),
    openCustomerServiceChat: refuse('微信客服'),
  })
  push.fallBackTo({ clientId: () => Promise.reject(missing('推送')), onMessage() {} })
  permissions.fallBackTo({ openSettings: refuse('打开系统设置') })
  updates.fallBackTo({ installResource: undefined, openInstaller: undefined })
  im.fallBackTo({ create: refusingChat })
  rtc.fallBackTo({
    createInstance() {
      const error = missing('直播课堂')
      // Without it the room's page can't stand.
      void explain(error.message).then(backOrHome)
      throw error
    },
  })
  casting.fallBackTo({
    startSearch(hear) {
      tell('投屏')
      hear({ code: 2 })
      return () => {}
    },
  })
}
