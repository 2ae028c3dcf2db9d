import { createLogger } from '@/utils/log'
import { AuthError, isRecord } from './errors'
import { umsStorage } from './storage'

export interface TokenAnswer {
  access_token: string
  /** Empty when a token came from outside without one. */
  refresh_token: string
  /** Seconds from now. */
  expires_in: number
  token_type: string
  first_login?: boolean
  visitor_code?: string
}

interface TokenRecord extends TokenAnswer {
  /** Seconds since 1970, by the phone's clock. */
  created_at: number
}

const key = 'token'
const log = createLogger('TokenService')
const seconds = () => Math.floor(Date.now() / 1000)

const isTokenAnswer = (answer: unknown): answer is TokenAnswer =>
  isRecord(answer) &&
  typeof answer.access_token === 'string' &&
  typeof answer.refresh_token === 'string' &&
  typeof answer.expires_in === 'number' &&
  typeof answer.token_type === 'string'

export function checkTokenAnswer(answer: unknown): TokenAnswer {
  if (isTokenAnswer(answer)) return answer
  throw new AuthError('无效的令牌格式', { code: 'INVALID_TOKEN_FORMAT', statusCode: 400 })
}

/** Holds the session's one token record, in memory and across starts. */
export function createTokenService(refreshBeforeExpiry: number) {
  let record = restore()
  let session = 0

  function keep(answer: TokenAnswer) {
    record = { ...answer, created_at: seconds() }
    umsStorage.set(key, record)
  }
  const secondsLeft = () => (record ? record.created_at + record.expires_in - seconds() : 0)

  return {
    /**
     * Another number for every login and logout. Whoever waits for an answer compares it before and after, so
     * that what was asked in one session never reaches the next.
     */
    get session() {
      return session
    },
    exists: () => record !== null,
    /** Another session begins. */
    setToken(answer: TokenAnswer) {
      session++
      keep(answer)
    },
    /** The same session goes on. */
    renew: keep,
    clear() {
      session++
      record = null
      umsStorage.remove(key)
    },
    getAccessToken: () => record?.access_token ?? null,
    getRefreshToken: () => record?.refresh_token ?? null,
    getAuthorization: () => (record ? `${record.token_type} ${record.access_token}` : ''),
    isExpired: () => secondsLeft() <= 0,
    needsRefresh: () => record !== null && secondsLeft() <= refreshBeforeExpiry,
  }
}

export type TokenService = ReturnType<typeof createTokenService>

function restore(): TokenRecord | null {
  const stored = umsStorage.get<TokenRecord>(key)
  if (!stored) return null
  if (stored.created_at && isTokenAnswer(stored)) return stored
  log.warn('Token 数据格式不完整，忽略该 token')
  return null
}
