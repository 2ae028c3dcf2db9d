import { ApiError, AuthError } from '@/client/errors'
import { toast } from '@/shell'
import { useAppStore } from '@/store'
import { hasOwnWords } from '@/ums'
import { createLogger } from '@/utils/log'
import { needLogin } from '../account/need-login'

const log = createLogger('Hooks')

/**
 * For what a page asks by itself and can do without: a refusal passes in silence, a fault in the code is logged.
 * At a tap, leave the failure uncaught, or catch it with `tellRefusal`.
 */
export function noteFailure(error: unknown) {
  if (!(error instanceof ApiError || error instanceof AuthError)) log.error(error)
}

/** Only a member gets an answer, and nobody is logged in. */
export const lacksLogin = (error: unknown) =>
  Boolean((error as Partial<ApiError>).isUnauthorized) && !useAppStore().isLogin

/** What the session library leaves to the page, or shows as a toast itself. */
const isToldByToast = (error: Partial<ApiError>) =>
  error.isBusiness || error.isUnauthorized || error.isForbidden || error.isValidation

/** True when the session has ended elsewhere, such as by a new password on another phone: the login is open now. */
export function leadsToLogin(error: unknown): boolean {
  const { code, shouldTriggerLogout } = error as Partial<ApiError>
  if (shouldTriggerLogout !== false || hasOwnWords(code) || needLogin()) return false
  toast('登录已过期，请重新登录')
  return true
}

/** Says why the server refused, in its words or the page's. Failures of any other kind have had their dialog. */
export function tellRefusal(error: unknown, words?: string) {
  noteFailure(error)
  const refusal = error as Partial<ApiError>
  const isUntold = isToldByToast(refusal) || hasOwnWords(refusal.code)
  if (leadsToLogin(refusal) || !isUntold) return
  toast(words || refusal.message || '请求失败')
}

/** For a form that has no reason of its own to give. The server's, which is a toast already, says more. */
export function tellFailure(error: unknown, words: string) {
  noteFailure(error)
  const failure = error as Partial<ApiError>
  if (!leadsToLogin(failure) && !failure.isBusiness) toast(words, { ms: 1800 })
}
