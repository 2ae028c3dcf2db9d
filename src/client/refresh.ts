import { events } from '@/shell'
import { createLogger } from '@/utils/log'
import { wait } from '@/utils/wait'
import type { UmsConfig } from './config'
import { AuthError, HttpError, invalidToken, loginNeeded, mayPass, sessionEnded } from './errors'
import { UmsEvent } from './events'
import { send, type RequestConfig } from './http'
import { createRefreshMetrics } from './refresh-metrics'
import { sharedRun } from './shared-run'
import { isTokenAnswer, type TokenAnswer, type TokenService } from './tokens'
import { buildUrl } from './url'

const log = createLogger('TokenRefreshHandler')
const retryDelays = [1000, 3000, 5000]

/** A call whose token the server has refused. It waits for a new one, and is then made once more. */
export interface RefreshRequest {
  originalRequest: RequestConfig
  /** Another call may have had it renewed by now. */
  isRenewed(): boolean
  executeRequest(call: RequestConfig): Promise<unknown>
  resolve(answer: unknown): void
  reject(error: unknown): void
}

/** The server has ended this session. */
export function expire(tokens: TokenService) {
  tokens.clear()
  const { message } = loginNeeded()
  events.emit(UmsEvent.SESSION_CLEAR_NEEDED, { reason: 'refresh_token_invalid', message })
}

/** Missing on older phones, and on pages without https. */
const locks = navigator.locks as LockManager | undefined

/** One browser window at a time, since a refresh token may be good for one use only. */
const inTurn = (run: () => Promise<void>): Promise<void> => locks?.request('ums:refresh', run) ?? run()

/** Exchanges the refresh token for a new record: once for all who ask at the same time. */
export function createRefresh({ baseUrl, endpoints, credentials }: UmsConfig, tokens: TokenService) {
  const url = buildUrl(endpoints.token, baseUrl)
  const metrics = createRefreshMetrics(log)
  const renewal = sharedRun(tokens, 100, () => inTurn(renew))
  let failedSession: number | undefined

  async function refreshToken(refresh_token: string, failures = 0): Promise<TokenAnswer> {
    const startedAt = Date.now()
    metrics.attempted()
    try {
      const data = { ...credentials, grant_type: 'refresh_token', refresh_token }
      const answer = await send({ url, method: 'POST', data })
      if (!isTokenAnswer(answer)) throw invalidToken()
      metrics.succeeded(startedAt)
      return answer
    } catch (error) {
      const { message } = error as Error
      const delay = retryDelays[failures]
      if (!delay || !isRetryableError(error)) {
        log.error('刷新令牌失败（不可重试或达到最大次数）', message, failures)
        metrics.failed()
        throw error
      }
      log.warn(`刷新令牌失败（可重试错误），将进行第${failures + 1}次重试`, message)
      await wait(delay)
      if (tokens.getRefreshToken() !== refresh_token) throw error
      return refreshToken(refresh_token, failures + 1)
    }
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
    const answer = await refreshToken(token).catch((error: HttpError | AuthError) => error)
    if (tokens.session !== session) throw sessionEnded()
    if (answer instanceof Error) return giveUp(answer)
    tokens.renew(answer)
    failedSession = undefined
    log.info('Token 刷新成功', answer.expires_in)
    events.emit(UmsEvent.TOKEN_REFRESH_SUCCESS, { token: answer })
  }

  function giveUp(error: HttpError | AuthError) {
    const { message, code, statusCode, isUnauthorized } = error
    // What another window stored takes a moment to arrive here.
    if (isUnauthorized && tokens.catchUp()) return
    failedSession = tokens.session
    if (isUnauthorized) {
      log.error('Refresh token 已失效，清理本地会话')
      expire(tokens)
    }
    events.emit(UmsEvent.TOKEN_REFRESH_FAILED, { error })
    log.error('Token 刷新失败', message, statusCode)
    throw mayPass(error) ? new AuthError(message, { code, statusCode, originalError: error }) : loginNeeded()
  }

  /** Rejects with an AuthError. A 401 ends the session. */
  async function refresh(): Promise<void> {
    const isJoining = renewal.isRunning()
    if (isJoining) log.info('检测到其他刷新请求正在进行，等待结果')
    await renewal.join().catch((error: Error) => {
      log.error(isJoining ? '等待刷新 Token 失败' : '刷新 Token 失败', error.message)
      throw error
    })
  }

  /** In good time, while calls go on with the old token. After a failure they wait until it has run out. */
  function refreshAhead() {
    if (!tokens.needsRefresh()) return
    if (failedSession === tokens.session) return void log.debug('后台刷新已失败，跳过本次后台刷新')
    log.info('Token即将过期，后台刷新')
    refresh().then(
      () => log.info('后台刷新Token成功'),
      () => log.error('后台刷新Token失败，后续请求将走前台刷新逻辑'),
    )
  }

  async function handleRefreshNeeded({ originalRequest, isRenewed, executeRequest }: RefreshRequest) {
    log.info('收到 Token 刷新请求', originalRequest.url)
    if (!isRenewed()) await refresh()
    log.info('Token 刷新成功，重试原始请求', originalRequest.url)
    return executeRequest(originalRequest).catch((error: Error) => {
      log.error('处理 Token 刷新请求失败', error.message)
      throw error
    })
  }

  events.on(UmsEvent.TOKEN_REFRESH_NEEDED, (payload) => {
    const waiting = payload as RefreshRequest
    handleRefreshNeeded(waiting).then(waiting.resolve, waiting.reject)
  })

  return { refresh, refreshAhead, getRefreshMetrics: metrics.read, resetRefreshMetrics: metrics.reset }
}

export type Refresh = ReturnType<typeof createRefresh>

/** A phone without any network needn't wait for three more tries. */
const isRetryableError = (error: unknown) =>
  error instanceof HttpError && mayPass(error) && error.failure?.networkType !== 'none'
