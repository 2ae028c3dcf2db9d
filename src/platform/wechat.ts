// @unocss-include
import { handOver, phone } from '@/shell'
import { showLayer } from './layers/layer'
import { needWechat, openOtherApp } from './other-app'
import { service, ServiceError } from './service'

export interface MiniProgram {
  /** Its original id. */
  id: string
  path: string
  /** 0: the published one, 2: the trial version. */
  type: 0 | 2
}

export interface WechatShare {
  /** To a chat, or to the timeline of the member. */
  scene: 'WXSceneSession' | 'WXSceneTimeline'
  kind: 'miniProgram' | 'image' | 'web'
  title?: string
  summary?: string
  href?: string
  imageUrl?: string
  /** `webUrl` serves those whose WeChat is too old for mini programs. */
  miniProgram?: MiniProgram & { webUrl: string }
}

export interface Wechat {
  available(): Promise<boolean>
  /** Settles when sent; code `cancel` when the member came back without. */
  share(card: WechatShare): Promise<void>
  launchMiniProgram(program: MiniProgram): Promise<void>
  openCustomerServiceChat(chat: { corpid: string; url: string }): Promise<void>
}

/** Shows what WeChat would be given. */
export const wechat = service<Wechat>({
  available: async () => phone.wechatInstalled,
  async share(card) {
    needWechat()
    const sent = await handOver(() =>
      showLayer<boolean>(() => import('./stand-ins/SharePreview.vue'), { card }),
    )
    if (!sent) throw new ServiceError('cancel', '分享已取消')
  },
  async launchMiniProgram({ path }) {
    needWechat()
    await openOtherApp({ app: '微信小程序', icon: 'i-ph-wechat-logo-fill', lines: [path] })
  },
  async openCustomerServiceChat() {
    needWechat()
    await openOtherApp({ app: '微信客服', icon: 'i-ph-headset-fill', lines: ['您好，请问有什么可以帮您？'] })
  },
})
