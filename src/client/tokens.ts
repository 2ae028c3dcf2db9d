import { createLogger } from '@/utils/log'
import { isRecord } from './errors'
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
  /** In ms. It outlives every renewal, and so tells one login from another. */
  logged_in_at: number
}

const key = 'token'
const log = createLogger('TokenService')
const seconds = () => Math.floor(Date.now() / 1000)

export const isTokenAnswer = (answer: unknown): answer is TokenAnswer =>
  isRecord(answer) &&
  typeof answer.access_token === 'string' &&
  typeof answer.refresh_token === 'string' &&
  typeof answer.expires_in === 'number' &&
  typeof answer.token_type === 'string'

/** Holds the session's one token record, in memory and across starts. */
export function createTokenService(refreshBeforeExpiry: number) {
  let record = restore()
  let session = 0
  if (record) log.debug('Token 恢复成功', record.access_token.length, record.expires_in)

  /** False when somebody has logged in or out in another window since: all windows share one store. */
  const isStored = () => restore()?.logged_in_at === record?.logged_in_at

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
    isStored,
    /** Another session begins. */
    setToken(answer: TokenAnswer) {
      session++
      record = { ...answer, created_at: seconds(), logged_in_at: Date.now() }
      umsStorage.raw.setSync(key, record)
    },
    /** The same session goes on. */
    renew(answer: TokenAnswer) {
      const isOurs = isStored()
      record = { ...answer, created_at: seconds(), logged_in_at: record!.logged_in_at }
      if (isOurs) umsStorage.raw.setSync(key, record)
    },
    /** True when another window has renewed the token already: this one goes on with it. */
    catchUp() {
      const stored = restore()
      if (!stored || !record || !isStored() || stored.access_token === record.access_token) return false
      record = stored
      return true
    },
    clear() {
      session++
      if (isStored()) umsStorage.raw.removeSync(key)
      record = null
    },
    getAccessToken: () => record?.access_token ?? null,
    getRefreshToken: () => record?.refresh_token ?? null,
    getExpiresIn: () => record?.expires_in ?? null,
    getTokenType: () => record?.token_type ?? null,
    getRemainingTime: () => Math.max(0, secondsLeft()),
    getAuthorization: () => (record ? `${record.token_type} ${record.access_token}` : ''),
    isExpired: () => secondsLeft() <= 0,
    needsRefresh: () => record !== null && secondsLeft() <= refreshBeforeExpiry,
  }
}

export type TokenService = ReturnType<typeof createTokenService>

function restore(): TokenRecord | null {
  const stored = umsStorage.raw.getSync<TokenRecord>(key)
  if (!stored) return null
  if (stored.created_at && isTokenAnswer(stored)) return stored
  log.warn(stored.created_at ? '恢复 token 失败' : 'Token 数据格式不完整，缺少 created_at 字段，忽略该 token')
  return null
}
