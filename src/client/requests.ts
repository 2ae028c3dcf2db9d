import { createLogger } from '@/utils/log'
import type { UmsConfig } from './config'
import {
  ApiError,
  isRecord,
  loginNeeded,
  sessionEnded,
  unavailable,
  type AuthError,
  type HttpError,
} from './errors'
import { send, type RequestConfig } from './http'
import { diagnoseNetworkError } from './network-failure'
import { expire, type Refresh } from './refresh'
import type { TokenService } from './tokens'
import { buildUrl } from './url'

const log = createLogger('ApiClient')
const failureLog = createLogger('BaseInterceptor')
const authLog = createLogger('AuthInterceptor')

type Send = (config: RequestConfig) => Promise<unknown>

export interface Requests {
  /** For people who aren't logged in yet: never carries a token. */
  open: Send
  /** For everything else. */
  request: Send
}

/** The two ways to call the server. */
export function createRequests(
  { baseUrl, endpoints, headers, present, onAuthExpired }: UmsConfig,
  tokens: TokenService,
  { refresh, refreshAhead }: Refresh,
): Requests {
  const trackApiAuthError = countAuthErrors()

  async function exchange(call: RequestConfig, authorization?: string): Promise<unknown> {
    const header = { Accept: 'application/json', ...headers(), ...call.header }
    if (authorization) Object.assign(header, { Authorization: authorization })
    log.debug('发起API请求', call.url)
    const answer = await send({ ...call, url: buildUrl(call.url, baseUrl, call.params), header })
    log.debug('API请求成功，获取响应', call.url)
    return answer
  }

  /** The failure as its caller gets it, after people have been told. */
  function shown(error: HttpError, call: RequestConfig) {
    const { disableAutoError, method = 'GET', onlyReads = method === 'GET' } = call
    failureLog.debug('处理错误响应', call.url, error.statusCode)
    const failure = toApiError(error)
    if (!disableAutoError) present(failure, onlyReads)
    return failure
  }

  const open: Send = (call) =>
    exchange(call).catch((error: HttpError) => {
      throw shown(error, call)
    })

  /** Sent with a valid token: renewed before the call when it has expired, or after the server has refused it. */
  async function withToken(call: RequestConfig, isOver: () => boolean): Promise<unknown> {
    if (tokens.isExpired()) {
      authLog.warn('Token已过期，尝试刷新')
      await refresh()
    } else {
      refreshAhead()
    }

    const authorization = tokens.getAuthorization()
    try {
      return await exchange(call, authorization)
    } catch (error) {
      if (isOver() || !wantsNewToken(error as HttpError)) throw error
      authLog.warn('API请求收到401未授权响应', call.url)
      // Another call may have renewed it by now.
      if (authorization === tokens.getAuthorization()) await refresh()
      log.info('Token 刷新成功，重试原始请求', call.url)
      return exchange(call, tokens.getAuthorization())
    }
  }

  /** Some services of the server say it in words, under another status. */
  function wantsNewToken(error: HttpError) {
    if (error.isUnauthorized) return true
    return Boolean(tokens.getRefreshToken()) && toApiError(error).message.includes('请求需要授权')
  }

  /** What was asked in one session never reaches the next, neither as an answer nor as a dialog. */
  async function request(call: RequestConfig): Promise<unknown> {
    const session = tokens.exists() ? tokens.session : undefined
    const isOver = () => session !== undefined && session !== tokens.session
    try {
      const answer = await (session === undefined ? exchange(call) : withToken(call, isOver))
      if (!isOver()) return unwrapResponse(answer)
    } catch (error) {
      const { message, isUnauthorized, shouldTriggerLogout } = error as AuthError
      log.debug('请求失败，进行错误处理', call.url, message)
      const mustLogIn = shouldTriggerLogout || (isUnauthorized && session === undefined)
      const isAboutUser = call.url === endpoints.info
      // The session ended on the way. What is open to everybody is answered all the same.
      if (isUnauthorized && isOver() && !tokens.exists() && !isAboutUser) return request(call)
      if (mustLogIn) throw isAboutUser ? toLogin() : notNow()
      if (!isOver()) throw explained(error as HttpError, call)
    }
    throw sessionEnded()
  }

  function toLogin() {
    authLog.warn('info 接口 Token 刷新失败，需要重新登录')
    if (tokens.exists()) expire(tokens)
    onAuthExpired()
    return loginNeeded()
  }

  function notNow() {
    authLog.warn('非用户详情接口收到401，不触发登出')
    trackApiAuthError()
    return unavailable()
  }

  /** A member is not told of what they have no right to: pages leave that out. */
  function explained(error: HttpError, call: RequestConfig) {
    return error.isUnauthorized || error.isForbidden ? toApiError(error) : shown(error, call)
  }

  return { open, request }
}

/** Says so in the log when five calls in a row find no token, each within a minute of the last. */
function countAuthErrors() {
  let count = 0
  let lastErrorTime = 0
  return () => {
    count = Date.now() - lastErrorTime > 60_000 ? 1 : count + 1
    lastErrorTime = Date.now()
    if (count >= 5) authLog.warn('检测到短时间内多次认证失败，可能需要重新登录', count)
  }
}

function toApiError(error: HttpError): ApiError {
  const { statusCode, data, failure } = error
  if (failure) {
    const { advice, code } = diagnoseNetworkError(failure)
    const { networkType, duration } = failure
    const kind = code === 'NET_TIMEOUT' ? 'TIMEOUT' : 'NETWORK'
    return new ApiError(0, { message: advice, code: kind, networkType, duration }, error)
  }
  const forbidden = error.isForbidden && { message: '您没有权限执行此操作' }
  return new ApiError(statusCode, isRecord(data) ? { ...forbidden, ...data } : forbidden || data, error)
}

/** Keys that stand beside `data` where an answer is more than its data: a page of a list, or a message. */
const besideData = ['cursor', 'list', 'message', 'count', 'page']

function unwrapResponse(body: unknown): unknown {
  if (!isRecord(body)) return body
  if ('current_page' in body && 'last_page' in body) return body
  if ('data' in body && besideData.some((key) => key in body)) return body
  return body.data || body.pagination || body
}
