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

type Send = (config: RequestConfig) => Promise<unknown>

export interface Requests {
  /** For who isn't logged in yet: never carries a token. */
  open: Send
  /** For everything else. */
  request: Send
}

/** The two roads to the server. */
export function createRequests(
  { baseUrl, endpoints, headers, present, onAuthExpired }: UmsConfig,
  tokens: TokenService,
  { refresh, refreshAhead }: Refresh,
): Requests {
  async function exchange(call: RequestConfig, authorization?: string): Promise<unknown> {
    const header = { Accept: 'application/json', ...headers(), ...call.header }
    if (authorization) Object.assign(header, { Authorization: authorization })
    try {
      return await send({ ...call, url: baseUrl + call.url, header })
    } catch (error) {
      throw toApiError(error as HttpError)
    }
  }

  function shown(error: ApiError, { disableAutoError }: RequestConfig) {
    if (!disableAutoError) present(error)
    return error
  }

  const open: Send = (call) =>
    exchange(call).catch((error: ApiError) => {
      throw shown(error, call)
    })

  /** Sent with a token that holds: renewed before the call when it has run out, or after the server's refusal. */
  async function withToken(call: RequestConfig, isOver: () => boolean): Promise<unknown> {
    if (tokens.isExpired()) await refresh()
    else refreshAhead()

    const authorization = tokens.getAuthorization()
    try {
      return await exchange(call, authorization)
    } catch (error) {
      if ((error as ApiError).statusCode !== 401 || isOver()) throw error
      // Another call may have renewed it by now.
      if (authorization === tokens.getAuthorization()) await refresh()
      return exchange(call, tokens.getAuthorization())
    }
  }

  /** What was asked in one session never reaches the next, neither as an answer nor as a dialog. */
  async function request(call: RequestConfig): Promise<unknown> {
    const session = tokens.exists() ? tokens.session : undefined
    const isOver = () => session !== undefined && session !== tokens.session
    try {
      const answer = await (session === undefined ? exchange(call) : withToken(call, isOver))
      if (!isOver()) return unwrapResponse(answer)
    } catch (error) {
      const { statusCode, shouldTriggerLogout } = error as AuthError
      const isRefused = statusCode === 401 && !isOver() && !tokens.getRefreshToken()
      if (shouldTriggerLogout || isRefused) throw refused(call)
      if (!isOver()) throw explained(error as Error, call)
    }
    throw sessionEnded()
  }

  function refused({ url }: RequestConfig) {
    if (url !== endpoints.info) return unavailable(401)
    if (tokens.exists()) expire(tokens)
    onAuthExpired()
    return loginNeeded()
  }

  function explained(error: Error, call: RequestConfig) {
    // The refresh failed, and with it all that waited for it.
    if (!(error instanceof ApiError)) return unavailable((error as HttpError).statusCode)
    if (error.statusCode === 401 || error.statusCode === 403) return error
    return shown(error, call)
  }

  return { open, request }
}

function toApiError(error: HttpError): ApiError {
  const { statusCode, data, failure } = error
  if (failure) {
    const { advice, code } = diagnoseNetworkError(failure)
    const { networkType, duration } = failure
    return new ApiError(0, { message: advice, code, networkType, duration }, error)
  }
  const forbidden = statusCode === 403 && { message: '您没有权限执行此操作' }
  return new ApiError(statusCode, isRecord(data) ? { ...forbidden, ...data } : forbidden || data, error)
}

/** Keys that stand beside `data` where an answer is more than its data: a page of a list, or a message. */
const besideData = ['cursor', 'list', 'message', 'count', 'page']

export function unwrapResponse(body: unknown): unknown {
  if (!isRecord(body)) return body
  if ('current_page' in body && 'last_page' in body) return body
  if ('data' in body && besideData.some((key) => key in body)) return body
  return body.data || body.pagination || body
}
