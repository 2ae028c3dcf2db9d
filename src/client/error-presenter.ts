import { dialog, hideLoading, openAddress, pages, reopen, toast } from '@/shell'
import { createLogger } from '@/utils/log'
import type { ApiError } from './errors'
import { diagnoseNetworkError } from './network-failure'

const log = createLogger('StandardErrorAdapter')

/** A server in trouble fails many calls at once: the worst of a burst speaks for all. */
const burstGap = 300
/** How long the same failure isn't shown again, in ms. */
const silence = 3000

interface Manners {
  /** People are spared this failure. */
  isQuiet(error: ApiError): boolean
  /** The page that asked says it better than the server. */
  hasOwnWords(code: unknown): boolean
}

/** Shows people what went wrong with a server call. */
export function createErrorPresenter({ isQuiet, hasOwnWords }: Manners) {
  const told = new Set<string>()
  let burst: ApiError[] = []
  let burstEnd: ReturnType<typeof setTimeout>
  /** What the dialogs say that are open, or wait for their turn. */
  const showing = new Set<string>()

  async function open(error: ApiError, title: string, message = wordsOf(error), canRetry = false) {
    // The calls of a page fail together: one dialog speaks for all that would say the same.
    const subject = error.isNetworkError ? 'network' : message
    if (showing.has(subject)) return
    showing.add(subject)
    const asker = pages().at(-1)
    const confirmed = await dialog({
      title,
      content: `${message}。\n${whatFailed(error)}`,
      confirm: canRetry ? '重试' : '我知道了',
      cancel: canRetry && '取消',
    })
    showing.delete(subject)
    if (!confirmed || !canRetry) return
    // A page that can't do without the answer has closed itself meanwhile: the one below asked for nothing.
    if (asker && !pages().includes(asker)) await openAddress(asker.route, asker.query)
    else await reopen()
  }

  function addToBurst(error: ApiError) {
    const key = `${error.cause?.url}_${error.statusCode}`
    if (told.has(key)) return void log.debug(`[错误去重] ${error.cause?.url} 已在 3 秒内提示过，跳过`)
    told.add(key)
    setTimeout(() => told.delete(key), silence)
    burst.push(error)
    clearTimeout(burstEnd)
    burstEnd = setTimeout(() => {
      const worst = burst.reduce((one, other) => (other.statusCode > one.statusCode ? other : one))
      if (burst.length > 1) log.debug(`[错误聚合] 从 ${burst.length} 个错误中选择 1 条展示`)
      burst = []
      void open(worst, '请求失败')
    }, burstGap)
  }

  return function present(error: ApiError, onlyReads: boolean) {
    const { message } = error
    const failure = error.cause?.failure
    if (error.isValidation || isQuiet(error)) return
    if (failure) {
      const { title, code } = diagnoseNetworkError(failure)
      const duration = failure.duration ? `，耗时 ${failure.duration}ms` : ''
      const canRetry = onlyReads && !pages().at(-1)?.isTouched
      void open(error, title, `${message}\n(错误码: ${code}${duration})`, canRetry)
    } else if (error.isServerError) {
      addToBurst(error)
    } else if (error.isNotFound) {
      void open(error, '接口错误', '功能暂不可用，请稍后重试')
    } else if (error.isBusiness) {
      hideLoading()
      // The later toast stays: the server's reason says more than a page's word that something failed.
      if (hasOwnWords(error.code)) toast(message)
      else setTimeout(() => toast(message))
    } else {
      void open(error, '请求失败')
    }
  }
}

function wordsOf({ hasMessage, message, isServerError }: ApiError) {
  if (hasMessage) return message
  return isServerError ? '服务器错误，请稍后重试' : '操作失败，请稍后重试'
}

/** For the screenshot that a member sends to the studio: the status and the end of the path. */
function whatFailed({ statusCode, cause }: ApiError) {
  const { pathname, search } = new URL(cause!.url)
  const path = pathname + search
  return `${statusCode ? `[${statusCode}]` : ''} ${path.length > 60 ? `...${path.slice(-57)}` : path}`
}
