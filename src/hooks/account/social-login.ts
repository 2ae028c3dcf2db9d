import { appConfig } from '@/config/app'
import { login } from '@/platform/login'
import type { ServiceError } from '@/platform/service'
import { toast, withLoading } from '@/shell'
import { logIn } from './log-in'

const providers = {
  wechat: { app: 'weixin', identifier: appConfig.wxAppId, waiting: '登录中...', mask: false },
  apple: { app: 'apple', identifier: appConfig.iosPackageName, waiting: '登录中', mask: true },
} as const

/** Logs in with the account that the member has elsewhere. False as for `logIn`. */
export async function socialLogin(provider: keyof typeof providers, more: object = {}): Promise<boolean> {
  const { app, identifier, waiting, mask } = providers[provider]
  let code: string | undefined
  try {
    // Apple's own sheet says that it is busy; WeChat may take a while to come up.
    const authorize = () => login.authorize(app)
    code = (await (provider === 'apple' ? authorize() : withLoading(waiting, authorize, { mask }))).code
  } catch (error) {
    toast(provider === 'apple' ? '授权失败' : `登录授权失败${(error as ServiceError).code}`)
    return false
  }
  const params = { grant_type: 'social', provider, identifier, code, ...more } as const
  return withLoading(waiting, () => logIn(params), { mask })
}
