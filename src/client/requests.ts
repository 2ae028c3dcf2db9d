import { events } from '@/shell'
import { createLogger } from '@/utils/log'
import type { UmsConfig } from './config'
import {
  ApiError,
  AuthError,
  isRecord,
  loginNeeded,
  sessionEnded,
  unavailable,
  type HttpError,
} from './errors'
import { UmsEvent } from './events'
import { send, type RequestConfig } from './http'
import { diagnoseNetworkError } from './network-failure'
import { expire, type Refresh, type RefreshRequest } from './refresh'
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
  const isInfoUrl = ({ url }: RequestConfig) => url === endpoints.info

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
    const isSilent = typeof disableAutoError === 'function' ? disableAutoError(failure) : disableAutoError
    if (!isSilent) present(failure, onlyReads)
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
      authLog.info('发现可刷新的Token，交由请求函数处理重试')
      return againWithNewToken(call, authorization)
    }
  }

  /** Some services of the server say it in words, under another status. */
  function wantsNewToken(error: HttpError) {
    if (!tokens.getRefreshToken()) return false
    return error.isUnauthorized || toApiError(error).message.includes('请求需要授权')
  }

  function againWithNewToken(originalRequest: RequestConfig, refused: string) {
    log.info('请求返回401，通过事件总线请求刷新 Token', originalRequest.url)
    return new Promise((resolve, reject) => {
      events.emit(UmsEvent.TOKEN_REFRESH_NEEDED, {
        originalRequest,
        isRenewed: () => tokens.getAuthorization() !== refused,
        executeRequest: (call) => exchange(call, tokens.getAuthorization()),
        resolve,
        reject,
      } satisfies RefreshRequest)
    })
  }

  /** What was asked in one session never reaches the next, neither as an answer nor as a dialog. */
  async function request(call: RequestConfig): Promise<unknown> {
    const session = tokens.exists() ? tokens.session : undefined
    const isOver = () => session !== undefined && session !== tokens.session
    try {
      const answer = await (session === undefined ? exchange(call) : withToken(call, isOver))
      // A good answer counts, though the session ended on the way. Only another member never gets it.
      if (!isOver() || !tokens.exists()) return unwrapResponse(answer)
    } catch (error) {
      const failure = error as HttpError | AuthError
      log.debug('请求失败，进行错误处理', call.url, failure.message)
      if (!isOver()) throw explained(failure, call)
      if (failure.isUnauthorized && !tokens.exists()) {
        // The session ended on the way. What is open to everybody is answered all the same.
        if (!isInfoUrl(call)) return request(call)
        if (failure instanceof AuthError) throw notRenewed(failure, call)
      }
    }
    throw sessionEnded()
  }

  /** A member is not told of tokens, nor of what they have no right to: pages leave that out. */
  function explained(error: HttpError | AuthError, call: RequestConfig) {
    if (error instanceof AuthError) return notRenewed(error, call)
    if (error.isUnauthorized && !tokens.getRefreshToken()) return notRenewable(error, call)
    return error.isUnauthorized || error.isForbidden ? toApiError(error) : shown(error, call)
  }

  function notRenewed(error: AuthError, call: RequestConfig) {
    if (isInfoUrl(call) && error.shouldTriggerLogout) return toLogin('info 接口 Token 刷新失败，需要重新登录')
    return notNow('非关键接口Token刷新失败，但不触发登出', error)
  }

  function notRenewable(error: HttpError, call: RequestConfig) {
    authLog.warn('API请求收到401未授权响应', call.url)
    if (isInfoUrl(call)) return toLogin('info 接口没有有效的刷新Token，准备登出')
    return notNow('非用户详情接口收到401，不触发登出', error, toApiError(error).code || undefined)
  }

  function toLogin(why: string) {
    authLog.warn(why)
    if (tokens.exists()) expire(tokens)
    onAuthExpired()
    return loginNeeded()
  }

  function notNow(why: string, cause: Error, code?: unknown) {
    authLog.warn(why)
    trackApiAuthError()
    return unavailable(cause, code)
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
  const { statusCode, code, data, failure } = error
  if (failure) {
    const { networkType, duration } = failure
    const message = diagnoseNetworkError(failure).advice
    return new ApiError(0, { message, code, originalError: failure, networkType, duration }, error)
  }
  if (!error.isForbidden) return new ApiError(statusCode, data, error)
  const body = isRecord(data) ? data : {}
  return new ApiError(statusCode, { ...body, message: body.message || '您没有权限执行此操作' }, error)
}

/** Keys that stand beside `data` where an answer is more than its data: a page of a list, or a message. */
const besideData = ['cursor', 'list', 'message', 'count', 'page']

function unwrapResponse(body: unknown): unknown {
  if (!isRecord(body)) return body
  if ('current_page' in body && 'last_page' in body) return body
  if ('data' in body && besideData.some((key) => key in body)) return body
  return body.data || body.pagination || body
}
