import type { NetworkFailure } from './network-failure'

/** What went wrong with a call, by the status of its answer. */
abstract class CallError extends Error {
  /** 0: no answer came. */
  abstract statusCode?: number

  get isNetworkError() {
    return this.statusCode === 0
  }
  /** The server has a reason of its own, and words for it. */
  get isBusiness() {
    return this.statusCode === 400
  }
  get isUnauthorized() {
    return this.statusCode === 401
  }
  get isForbidden() {
    return this.statusCode === 403
  }
  get isNotFound() {
    return this.statusCode === 404
  }
  get isValidation() {
    return this.statusCode === 422
  }
  get isServerError() {
    return Number(this.statusCode) >= 500
  }
}

/** An exchange without a usable answer. */
export class HttpError extends CallError {
  override name = 'HttpError'

  constructor(
    public statusCode: number,
    public url: string,
    /** The answer's body, when one came. */
    public data?: unknown,
    /** Why none came. */
    public failure?: NetworkFailure,
  ) {
    super(failure ? failure.message || '网络请求失败' : `请求失败: ${statusCode}`)
  }

  get code() {
    if (!this.isNetworkError) return 'HTTP_ERROR'
    return /timeout|超时|timed out/i.test(this.message) ? 'TIMEOUT' : 'NETWORK'
  }
}

/**
 * A failed server call as pages see it. Further fields of the server's answer lie on it under their own names,
 * such as `errors` or `social_auth_code`.
 */
export class ApiError extends CallError {
  override name = 'ApiError'
  statusCode: number
  /** The server's own code; "TIMEOUT" or "NETWORK" when no answer came. */
  code?: unknown
  data: unknown
  declare cause?: HttpError;
  [field: string]: unknown

  constructor(statusCode: number, body?: unknown, cause?: HttpError) {
    const fields: Record<string, unknown> = isRecord(body) ? body : {}
    super(typeof fields.message === 'string' && fields.message ? fields.message : '请求失败', { cause })
    this.statusCode = statusCode
    this.code = fields.code
    this.data = body
    for (const [key, value] of Object.entries(fields)) if (!(key in this)) this[key] = value
  }

  /** The server has put it in words; a gateway in its place has none. */
  get hasMessage() {
    return isRecord(this.data) && Boolean(this.data.message)
  }
}

interface AboutAuthError {
  code?: unknown
  statusCode?: number
  originalError?: unknown
  /** The member has to log in again. */
  shouldTriggerLogout?: boolean
}

/** A login that failed, or a session that can't go on. */
export class AuthError extends CallError implements AboutAuthError {
  override name = 'AuthError'
  code?: unknown
  statusCode?: number
  originalError?: unknown
  shouldTriggerLogout?: boolean

  constructor(message: string, about: AboutAuthError = {}) {
    super(message)
    Object.assign(this, about)
  }

  static fromApiError(
    error: ApiError,
    {
      message = error.message,
      shouldTriggerLogout,
    }: { message?: string; shouldTriggerLogout?: boolean } = {},
  ): AuthError {
    const { code, statusCode } = error
    return new AuthError(message, { code, statusCode, originalError: error, shouldTriggerLogout })
  }

  get isCredentialsInvalid() {
    return this.code === 'invalid_credentials' || this.code === 'invalid_grant'
  }
  get isAccountInactive() {
    return this.code === 'account_inactive'
  }
  get isAccountLocked() {
    return this.code === 'account_locked'
  }
  get isTokenExpired() {
    return this.code === 'TOKEN_EXPIRED' || this.code === 'TOKEN_REFRESH_FAILED'
  }
  get isTokenInvalid() {
    return this.code === 'INVALID_TOKEN_FORMAT'
  }
}

/** Whatever has failed on a way in. `otherwise` speaks for a failure without words. */
export function asAuthError(error: unknown, otherwise: string): AuthError {
  if (error instanceof AuthError) return error
  if (error instanceof ApiError) return AuthError.fromApiError(error)
  return new AuthError((error as Error | undefined)?.message || otherwise, { originalError: error })
}

export const loginNeeded = () =>
  new AuthError('登录已过期，请重新登录', {
    code: 'TOKEN_EXPIRED',
    statusCode: 401,
    shouldTriggerLogout: true,
  })

/** For a call that needs a member, or a better token than there is; other pages go on working. */
export const unavailable = (originalError: unknown, code: unknown = 'TOKEN_REFRESH_FAILED') =>
  new AuthError('此功能暂时不可用，请稍后再试', {
    code,
    statusCode: 401,
    originalError,
    shouldTriggerLogout: false,
  })

export const invalidToken = () =>
  new AuthError('无效的令牌格式', { code: 'INVALID_TOKEN_FORMAT', statusCode: 400 })

/** For whoever still waits when the session has ended or another has begun. */
export const sessionEnded = () => new AuthError('登录状态已改变，请重试', { code: 'SESSION_ENDED' })

/** A bad connection, a server in trouble or nonsense for a token: the same question may well be answered later. */
export function mayPass(error: unknown): boolean {
  if (error instanceof AuthError) return error.isTokenInvalid || mayPass(error.originalError)
  return error instanceof CallError && (error.isNetworkError || error.isServerError)
}

/** The server has understood the call, and said no. */
export function isRefusal(error: unknown): boolean {
  const status = Number((error as { statusCode?: number }).statusCode)
  return status >= 400 && status < 500 && !mayPass(error)
}

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null
