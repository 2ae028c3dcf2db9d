import { ApiError, AuthError } from '@/client/errors'
import { toast } from '@/shell'
import { createLogger } from '@/utils/log'

const log = createLogger('Hooks')

/** For failures that a page only marks. The member has heard of the server's; any other is a fault in the code. */
export function noteFailure(error: unknown) {
  if (!(error instanceof ApiError || error instanceof AuthError)) log.error(error)
}

/** What the session library leaves to the page, or shows as a toast that the page's own words may replace. */
const toldByToast: unknown[] = [400, 401, 403, 422]

/** Says why the server refused, in its words or the page's. Failures of any other kind have had their dialog. */
export function tellRefusal(error: unknown, words?: string) {
  noteFailure(error)
  const { statusCode, message } = error as Partial<ApiError>
  if (toldByToast.includes(statusCode)) toast(words || message || '请求失败')
}
