// @unocss-include
import { appConfig } from '@/config/app'
import { handOver, phone, stage } from '@/shell'
import { webAddress } from '@/utils/web-address'
import { openOtherApp } from './other-app'
import { service, ServiceError } from './service'

export interface Apps {
  /** By the package's name on Android, by a link that the app answers to on iOS. */
  isInstalled(app: { pname: string; action: string }): boolean
  /** Opens a web address or another app's link. Rejects when nothing on the phone answers to it. */
  open(url: string): Promise<void>
  call(number: string): Promise<void>
}

export const wechatApp = { pname: 'com.tencent.mm', action: 'weixin://' }

const follow = (url: string) =>
  handOver(async () => {
    Object.assign(document.createElement('a'), { href: url, target: '_blank', rel: 'noopener' }).click()
  })

/** Of other apps a browser knows only what the panel beside the stage says; it has no app stores. */
export const apps = service<Apps>({
  isInstalled: ({ pname }) => pname === wechatApp.pname && phone.wechatInstalled,
  async open(url) {
    if (webAddress(url)) return follow(url)
    // WeChat and Apple's store: a real phone opens them itself.
    if (!appConfig.isLocalStudio && /^(weixin|itms-apps):\/\//i.test(url)) return follow(url)
    if (/^weixin:\/\//i.test(url) && phone.wechatInstalled) {
      return openOtherApp({ app: '微信', icon: 'i-ph-wechat-logo-fill', lines: [url] })
    }
    throw new ServiceError('not-installed', '没有可以打开此链接的应用')
  },
  async call(number) {
    if (!stage.view.framed || !appConfig.isLocalStudio) return follow(`tel:${number}`)
    await openOtherApp({ app: '电话', icon: 'i-ph-phone-fill', lines: [number] })
  },
})

export const hasWechat = () => apps.isInstalled(wechatApp)
