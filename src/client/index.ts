/** The session library: who is logged in, and how calls reach the server. It knows nothing of this app. */
import type { UmsConfig } from './config'
import { createRefresh } from './refresh'
import { createRequests } from './requests'
import { createAuthService, type SessionHooks } from './session'
import { createTokenService } from './tokens'

export { ApiError, AuthError, HttpError } from './errors'
export { createErrorPresenter } from './error-presenter'
export type { RequestConfig, RequestOptions } from './http'
export type { LoginParams } from './session'
export { umsStorage } from './storage'
export { upload, type UploadOptions } from './upload'

export function createUms<User extends object>(config: UmsConfig, hooks: SessionHooks<User>) {
  const tokenService = createTokenService(config.refreshBeforeExpiry)
  const refresh = createRefresh(config, tokenService)
  const requests = createRequests(config, tokenService, refresh)
  const authService = createAuthService(config, hooks, tokenService, requests, refresh)

  /** For web pages inside the app, which call the server themselves. Empty when nobody is logged in. */
  async function freshToken(): Promise<string> {
    if (tokenService.exists() && tokenService.isExpired()) await refresh.refresh().catch(() => undefined)
    return tokenService.getAccessToken() ?? ''
  }
  return { tokenService, authService, request: requests.request, freshToken }
}
