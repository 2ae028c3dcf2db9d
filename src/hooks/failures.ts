import { ApiError, AuthError } from '@/client/errors'
import { createLogger } from '@/utils/log'

const log = createLogger('Hooks')

/** For failures that a page only marks. The member has heard of the server's; any other is a fault in the code. */
export function noteFailure(error: unknown) {
  if (!(error instanceof ApiError || error instanceof AuthError)) log.error(error)
}
