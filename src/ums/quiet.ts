import type { ApiError } from '@/client'
import { homeRoute } from '@/config/tab-bar'
import { onAppLaunch, pages, phone, storage } from '@/shell'

/** Refusals of a login that are answered by a page of their own. */
const answeredElsewhere: unknown[] = ['SOCIAL_PROVIDER_NOT_AUTH', 'DESTROYING']

/** Refusals for which the form that asked has words of its own, with whatever status they come. */
const worded: unknown[] = [
  'SMS_LIMIT',
  'SMS_CODE_ERROR',
  'invalid_credentials',
  'invalid_grant',
  'invalid_password',
  'password_limit',
  'disabled',
]

export const hasOwnWords = (code: unknown) => worded.includes(code)

/**
 * At the very first start iOS still asks the member whether the app may use the network, and home's calls fail
 * meanwhile: nothing to worry anybody with.
 */
let isFirstLaunch = false
onAppLaunch(() => {
  isFirstLaunch = phone.os === 'ios' && !storage.get('app_launched')
  if (isFirstLaunch) storage.set('app_launched', true)
})

/** Which failed calls people are not told of. */
export function isQuiet({ isBusiness, code, cause }: ApiError): boolean {
  if (answeredElsewhere.includes(code)) return true
  if (isBusiness) return false
  if (hasOwnWords(code)) return true
  isFirstLaunch &&= pages().at(-1)?.route === homeRoute
  return isFirstLaunch || Boolean(cause?.url.includes('ingoreError'))
}
