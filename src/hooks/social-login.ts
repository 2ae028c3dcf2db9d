import { appConfig } from '@/config/app'
import { login } from '@/platform/login'
import type { ServiceError } from '@/platform/service'
import { phone, toast, withLoading } from '@/shell'
import { ums } from '@/ums'
import { tellRefusal } from './failures'

const providers = {
  wechat: { app: 'weixin', identifier: appConfig.wxAppId },
  apple: { app: 'apple', identifier: appConfig.iosPackageName },
} as const

/**
 * Logs in with the account that the member has elsewhere. False when nothing came of it: the member has been told
 * why, or is binding a phone number by now.
 */
export async function socialLogin(provider: keyof typeof providers, more: object = {}): Promise<boolean> {
  const { app, identifier } = providers[provider]
  let code: string | undefined
  try {
    code = (await login.authorize(app)).code
  } catch (error) {
    toast(provider === 'apple' ? '授权失败' : `登录授权失败${(error as ServiceError).code}`)
    return false
  }
  const params = { grant_type: 'social', provider, identifier, code, source: phone.os, ...more } as const
  return withLoading('登录中...', () => ums.authService.login(params)).catch((error) => {
    tellRefusal(error)
    return false
  })
}
