/** An exchange without a usable answer, as the network gave it. `statusCode` 0: none came at all. */
export class HttpError extends Error {
  override name = 'HttpError'

  constructor(
    message: string,
    public statusCode: number,
    public url: string,
    /** The answer's body, when one came. */
    public data?: unknown,
    /** What is known of a failure without answer. */
    public network: { networkType?: string; duration?: number } = {},
  ) {
    super(message)
  }
}

const own = new Set(['name', 'message', 'stack', 'cause', 'statusCode', 'code', 'data'])

/**
 * A failed server call as pages see it. Further fields of the server's answer lie on it under their own names,
 * such as `errors` or `social_auth_code`.
 */
export class ApiError extends Error {
  override name = 'ApiError'
  /** 0: no answer came. */
  statusCode: number
  /** The server's own code for what went wrong; "TIMEOUT" or "NETWORK" when no answer came. */
  code?: unknown
  data: unknown;
  [field: string]: unknown

  constructor(statusCode: number, body?: unknown, options?: ErrorOptions) {
    const fields: Record<string, unknown> = body !== null && typeof body === 'object' ? { ...body } : {}
    super(typeof fields.message === 'string' && fields.message ? fields.message : '请求失败', options)
    this.statusCode = statusCode
    this.code = fields.code
    this.data = body
    for (const [key, value] of Object.entries(fields)) if (!own.has(key)) this[key] = value
  }
}

/** A login that failed, or a session that can't go on. */
export class AuthError extends Error {
  override name = 'AuthError'
  code?: unknown
  statusCode?: number
  /** The member has to log in again. */
  shouldTriggerLogout: boolean
  originalError?: unknown

  constructor(
    message: string,
    about: {
      code?: unknown
      statusCode?: number
      shouldTriggerLogout?: boolean
      originalError?: unknown
    } = {},
  ) {
    super(message)
    this.code = about.code
    this.statusCode = about.statusCode
    this.shouldTriggerLogout = about.shouldTriggerLogout ?? false
    this.originalError = about.originalError
  }

  /** Whatever failed, as a failure of the session; `fallback` is the text for a failure that has none. */
  static from(error: unknown, fallback: string): AuthError {
    if (error instanceof AuthError) return error
    const { message, code, statusCode } = error as Partial<ApiError>
    return new AuthError(message || fallback, { code, statusCode, originalError: error })
  }
}
