import { events } from '@/shell'
import { createLogger } from '@/utils/log'
import { wait } from '@/utils/wait'
import type { UmsConfig } from './config'
import { HttpError, loginNeeded, mayPass, sessionEnded } from './errors'
import { send } from './http'
import { isTokenAnswer, type TokenAnswer, type TokenService } from './tokens'
import { buildUrl } from './url'

const log = createLogger('TokenRefreshHandler')
const retryDelays = [1000, 3000, 5000]

/** The server has ended this session. */
export function expire(tokens: TokenService) {
  tokens.clear()
  events.emit('session:clear:needed')
}

/** Missing on older phones, and on pages without https. */
const locks = navigator.locks as LockManager | undefined

/** One browser window at a time, since a refresh token may be good for one use only. */
const inTurn = (run: () => Promise<void>): Promise<void> => locks?.request('ums:refresh', run) ?? run()

/** Exchanges the refresh token for a new record: once for all who ask at the same time. */
export function createRefresh({ baseUrl, endpoints, credentials }: UmsConfig, tokens: TokenService) {
  const url = buildUrl(endpoints.token, baseUrl)
  let running: { session: number; outcome: Promise<void> } | undefined
  let failedSession: number | undefined

  async function ask(refresh_token: string, failures = 0): Promise<unknown> {
    try {
      const data = { ...credentials, grant_type: 'refresh_token', refresh_token }
      return await send({ url, method: 'POST', data })
    } catch (error) {
      const { message, failure } = error as HttpError
      const delay = retryDelays[failures]
      if (!delay || !mayPass(error) || failure?.networkType === 'none') {
        log.error('刷新令牌失败（不可重试或达到最大次数）', message, failures)
        throw error
      }
      log.warn(`刷新令牌失败（可重试错误），将进行第${failures + 1}次重试`, message)
      await wait(delay)
      if (tokens.getRefreshToken() !== refresh_token) throw error
      return ask(refresh_token, failures + 1)
    }
  }

  async function askForToken(refresh_token: string): Promise<TokenAnswer> {
    const answer = await ask(refresh_token)
    if (isTokenAnswer(answer)) return answer
    // Nonsense counts as no answer: the next try may bring a better one.
    throw new HttpError(502, url, answer)
  }

  async function renew() {
    const { session } = tokens
    if (tokens.catchUp() && !tokens.isExpired()) return
    const token = tokens.getRefreshToken()
    if (!token) {
      log.warn('无法刷新 Token: 没有找到刷新令牌')
      throw loginNeeded()
    }
    log.info('开始刷新 Token')
    const answer = await askForToken(token).catch((error: HttpError) => error)
    if (tokens.session !== session) throw sessionEnded()
    if (!(answer instanceof HttpError)) {
      tokens.renew(answer)
      failedSession = undefined
      log.info('Token 刷新成功', answer.expires_in)
      return events.emit('token:refresh:success')
    }
    // What another window stored takes a moment to arrive here.
    if (answer.isUnauthorized && tokens.catchUp()) return
    failedSession = session
    log.error('Token 刷新失败', answer.message, answer.statusCode)
    events.emit('token:refresh:failed', answer)
    if (mayPass(answer)) throw answer
    if (answer.isUnauthorized) {
      log.error('Refresh token 已失效，清理本地会话')
      expire(tokens)
    }
    throw loginNeeded()
  }

  /**
   * Rejects with an HttpError when the server didn't answer or is in trouble, else with an AuthError. A 401 ends
   * the session.
   */
  function refresh(): Promise<void> {
    if (running?.session === tokens.session) {
      log.info('检测到其他刷新请求正在进行，等待结果')
      return running.outcome
    }
    const mine = { session: tokens.session, outcome: inTurn(renew) }
    running = mine
    const forget = () => {
      if (running === mine) running = undefined
    }
    // Calls that come just after share the outcome; otherwise a burst would ask a server in trouble one by one.
    const settled = () => setTimeout(forget, 100)
    mine.outcome.then(settled, settled)
    return mine.outcome
  }

  return {
    refresh,
    /** In good time, while calls go on with the old token. After a failure they wait until it has run out. */
    refreshAhead() {
      if (!tokens.needsRefresh()) return
      if (failedSession === tokens.session) return log.debug('后台刷新已失败，跳过本次后台刷新')
      log.info('Token即将过期，后台刷新')
      refresh().then(
        () => log.info('后台刷新Token成功'),
        () => log.error('后台刷新Token失败，后续请求将走前台刷新逻辑'),
      )
    },
  }
}

export type Refresh = ReturnType<typeof createRefresh>
