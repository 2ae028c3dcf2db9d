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
  function exchange(call: RequestConfig, authorization?: string): Promise<unknown> {
    const header = { Accept: 'application/json', ...headers(), ...call.header }
    if (authorization) Object.assign(header, { Authorization: authorization })
    return send({ ...call, url: baseUrl + call.url, header })
  }

  /** The failure as its caller gets it, after people have been told. */
  function shown(error: HttpError, call: RequestConfig) {
    const { disableAutoError, method = 'GET', onlyReads = method === 'GET' } = call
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
    if (tokens.isExpired()) await refresh()
    else refreshAhead()

    const authorization = tokens.getAuthorization()
    try {
      return await exchange(call, authorization)
    } catch (error) {
      if ((error as HttpError).statusCode !== 401 || isOver()) throw error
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
      const mustLogIn = shouldTriggerLogout || (statusCode === 401 && session === undefined)
      const isAboutUser = call.url === endpoints.info
      // The session ended on the way. What is open to everybody is answered all the same.
      if (statusCode === 401 && isOver() && !tokens.exists() && !isAboutUser) return request(call)
      if (mustLogIn) throw isAboutUser ? toLogin() : unavailable()
      if (!isOver()) throw explained(error as HttpError, call)
    }
    throw sessionEnded()
  }

  function toLogin() {
    if (tokens.exists()) expire(tokens)
    onAuthExpired()
    return loginNeeded()
  }

  /** A member is not told of what they have no right to: pages leave that out. */
  function explained(error: HttpError, call: RequestConfig) {
    return [401, 403].includes(error.statusCode) ? toApiError(error) : shown(error, call)
  }

  return { open, request }
}

function toApiError(error: HttpError): ApiError {
  const { statusCode, data, failure } = error
  if (failure) {
    const { advice, code } = diagnoseNetworkError(failure)
    const { networkType, duration } = failure
    const kind = code === 'NET_TIMEOUT' ? 'TIMEOUT' : 'NETWORK'
    return new ApiError(0, { message: advice, code: kind, networkType, duration }, error)
  }
  const forbidden = statusCode === 403 && { message: '您没有权限执行此操作' }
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
