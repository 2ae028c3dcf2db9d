import type { ApiError } from './errors'

/** What the library must know of the app and its server. */
export interface UmsConfig {
  baseUrl: string
  /** What this app identifies itself with at the login service. */
  credentials: { client_id: string; client_secret: string }
  endpoints: { token: string; smsCode: string; register: string; logout: string; info: string }
  /** Seconds before its end in which a token is renewed while calls go on with it. */
  refreshBeforeExpiry: number
  headers(): Record<string, string>
  /** Shows a failed call to people. */
  present(error: ApiError, onlyReads: boolean): void
  /** The server wants the member to log in again. */
  onAuthExpired(): void
}
