/*
 * Fetches the account behind the current token, renewing the token beforehand when it has run out,
 * and again after a first 401. Other failures go straight to the caller.
 */
import { createLogger } from '@/utils/log'
import { ApiError } from './errors'
import type { Refresh } from './refresh'
import type { Requests } from './requests'
import type { TokenService } from './tokens'

const log = createLogger('AuthService')
const MAX_RESTORE_RETRIES = 2

/** Asks the server whose token this is. A session ends over a refusal here, so the token gets a second chance. */
export function userDetail<User>(
  url: string,
  tokens: TokenService,
  { request }: Requests,
  { refresh }: Refresh,
) {
  async function renewExpired() {
    log.info('Token已过期，尝试刷新后获取用户详情')
    await refresh().catch((error) => {
      log.warn('Token刷新失败，无法获取用户详情')
      throw error
    })
    log.info('Token刷新成功，继续获取用户详情')
  }

  return async function ask(round = 1): Promise<User> {
    // Stands outside the `try`: a failed renewal rejects at once instead of counting as a 401.
    if (tokens.isExpired()) await renewExpired()
    log.info('开始获取用户详情')
    try {
      const account = await request({ url })
      log.info('用户详情获取成功')
      return account as User
    } catch (error) {
      if (!(error instanceof ApiError && error.isUnauthorized)) throw error
      // A 401 in round 1 renews and asks again; one in round 2 is thrown. Ending the session is
      // left to the caller.
      if (round === MAX_RESTORE_RETRIES) {
        log.error(`获取用户详情递归重试次数超过限制 (${MAX_RESTORE_RETRIES})，清除会话`)
        throw error
      }
      log.info('获取用户详情401，尝试刷新token后重试')
      await refresh()
      return ask(round + 1)
    }
  }
}
