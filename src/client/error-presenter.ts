import { dialog, hideLoading, reopen, toast } from '@/shell'
import { isRecord, type ApiError } from './errors'
import { diagnoseNetworkError } from './network-failure'

/** A server in trouble fails many calls at once: the worst of a burst speaks for all. */
const burstGap = 300
/** How long the same failure isn't shown again, in ms. */
const silence = 3000

/** Shows people what went wrong with a server call. `isQuiet` tells which failures they are spared. */
export function createErrorPresenter(isQuiet: (error: ApiError) => boolean) {
  const told = new Set<string>()
  let burst: ApiError[] = []
  let burstEnd: ReturnType<typeof setTimeout>
  let isOpen = false

  async function open(error: ApiError, title: string, message = wordsOf(error), canRetry = false) {
    // The calls of a page fail together: the others would say the same.
    if (isOpen) return
    isOpen = true
    const confirmed = await dialog({
      title,
      content: `${message}。\n${whatFailed(error)}`,
      confirm: canRetry ? '重试' : '我知道了',
      cancel: canRetry && '取消',
    })
    isOpen = false
    if (confirmed && canRetry) await reopen()
  }

  function addToBurst(error: ApiError) {
    const key = `${error.cause?.url}_${error.statusCode}`
    if (told.has(key)) return
    told.add(key)
    setTimeout(() => told.delete(key), silence)
    burst.push(error)
    clearTimeout(burstEnd)
    burstEnd = setTimeout(() => {
      const worst = burst.reduce((one, other) => (other.statusCode > one.statusCode ? other : one))
      burst = []
      void open(worst, '请求失败')
    }, burstGap)
  }

  return function present(error: ApiError, onlyReads: boolean) {
    const { statusCode, message } = error
    const failure = error.cause?.failure
    if (statusCode === 422 || isQuiet(error)) return
    if (failure) {
      const { title, code } = diagnoseNetworkError(failure)
      const duration = failure.duration ? `，耗时 ${failure.duration}ms` : ''
      // What was to be sent still stands on the page, which would lose it by starting anew.
      void open(error, title, `${message}\n(错误码: ${code}${duration})`, onlyReads)
    } else if (statusCode >= 500) {
      addToBurst(error)
    } else if (statusCode === 404) {
      void open(error, '接口错误', '功能暂不可用，请稍后重试')
    } else if (statusCode === 400) {
      hideLoading()
      toast(message)
    } else {
      void open(error, '请求失败')
    }
  }
}

/** The server's own words; a gateway in its place has none. */
function wordsOf({ data, message, statusCode }: ApiError) {
  if (isRecord(data) && data.message) return message
  return statusCode >= 500 ? '服务器错误，请稍后重试' : '操作失败，请稍后重试'
}

/** For the screenshot that a member sends to the studio: the status and the end of the path. */
function whatFailed({ statusCode, cause }: ApiError) {
  const { pathname, search } = new URL(cause!.url)
  const path = pathname + search
  return `${statusCode ? `[${statusCode}]` : ''} ${path.length > 60 ? `...${path.slice(-57)}` : path}`
}
