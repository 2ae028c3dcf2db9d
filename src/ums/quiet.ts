import type { ApiError } from '@/client'
import { homeRoute } from '@/config/tab-bar'
import { pages, phone, storage } from '@/shell'

/** Refusals of a login that are answered by a page of their own. */
const answeredElsewhere: unknown[] = ['SOCIAL_PROVIDER_NOT_AUTH', 'DESTROYING']

/**
 * At the very first start iOS still asks the member whether the app may use the network, and home's calls fail
 * meanwhile: nothing to worry anybody with.
 */
let isFirstLaunch = phone.os === 'ios' && !storage.get('app_launched')
if (isFirstLaunch) storage.set('app_launched', true)

/** Which failed calls people are not told of. */
export function isQuiet({ statusCode, code, cause }: ApiError): boolean {
  if (statusCode === 400) return answeredElsewhere.includes(code)
  isFirstLaunch &&= pages().at(-1)?.route === homeRoute
  return isFirstLaunch || Boolean(cause?.url.includes('ingoreError'))
}
