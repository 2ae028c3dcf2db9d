import type { AuthError, LoginParams } from '@/client'
import { phone } from '@/shell'
import { ums } from '@/ums'
import { tellRefusal } from '../asking/failures'

const refusals: Record<string, string> = {
  invalid_credentials: '用户不存在',
  invalid_grant: '用户名或密码错误',
  password_limit: '账号已被锁定，请24小时后重试或联系管理员解锁',
  disabled: '帐号已被禁用',
  SMS_CODE_ERROR: '验证码错误，请重新输入',
}

export function whyRefused({ code, message }: Pick<AuthError, 'code' | 'message'>): string {
  if (code !== 'invalid_password') return refusals[String(code)] ?? message
  const left = /(\d)\serrors/.exec(message)?.[1]
  return left ? `密码错误，再输入错误${left}次后，账号将被锁定24小时` : '密码错误，请重新输入'
}

/**
 * Logs in, whatever the method. False when it failed: the member has been told why, or was sent on to register or
 * to bind a phone number.
 */
export async function logIn(params: LoginParams): Promise<boolean> {
  try {
    return await ums.authService.login({ source: phone.os, ...params })
  } catch (error) {
    // The words about names and passwords fit only where something was typed.
    tellRefusal(error, params.username ? whyRefused(error as AuthError) : undefined)
    return false
  }
}
