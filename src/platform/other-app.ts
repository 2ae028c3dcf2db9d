// @unocss-include
import { handOver, phone } from '@/shell'
import { showLayer } from './layers/layer'
import { ServiceError } from './service'

export interface OtherApp {
  app: string
  icon: string
  /** What the app would have shown or done there. */
  lines: string[]
}

/** Another app, where a browser can't open the real one: a screen that says so, with a way back. */
export async function openOtherApp(given: OtherApp) {
  await handOver(() => showLayer(() => import('./stand-ins/OtherApp.vue'), { ...given }))
}

export function needWechat() {
  if (!phone.wechatInstalled) throw new ServiceError('not-installed', '未安装微信')
}
