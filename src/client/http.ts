import { request, type HttpAnswer, type NoAnswer } from '@/shell/http'
import { createLogger } from '@/utils/log'
import { HttpError, type ApiError } from './errors'
import type { NetworkFailure } from './network-failure'

const log = createLogger('HttpClient')

export interface RequestOptions {
  /** Becomes the query; what is undefined is left out. */
  params?: object
  header?: Record<string, string>
  /** The caller alone answers a failure, or those that it picks: nothing is shown. */
  disableAutoError?: boolean | ((error: ApiError) => boolean)
  /** It changes nothing, so people may be offered to try again. Unless told, a GET counts as such a call. */
  onlyReads?: boolean
}

export interface RequestConfig extends RequestOptions {
  url: string
  method?: 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE'
  data?: unknown
  timeout?: number
  onProgress?: (percent: number) => void
  signal?: AbortSignal
}

/** A public network answers whatever is asked with the page where people log in to it. */
const isWebPage = ({ data, header }: HttpAnswer) =>
  typeof data === 'string' && /^\s*</.test(data) && /html/.test(header['content-type'] ?? '')

/** One exchange, with a whole address: the body of a good answer, or an HttpError. */
export async function send(config: Omit<RequestConfig, 'params'>): Promise<unknown> {
  const { url, method = 'GET', data, header, timeout = 30_000, onProgress, signal } = config
  log.debug('发起基础HTTP请求', method, url)

  function fail(statusCode: number, body?: unknown, failure?: NetworkFailure): never {
    const error = new HttpError(statusCode, url, body, failure)
    log.debug('请求失败', url, statusCode, error.message)
    throw error
  }

  const answer = await request({ url, method, data, header, timeout, onProgress, signal }).catch(
    (failure: NoAnswer) => fail(0, undefined, failure),
  )
  if (answer.statusCode < 200 || answer.statusCode > 299) fail(answer.statusCode, answer.data)
  if (isWebPage(answer)) fail(0, undefined, { message: 'A web page came instead' })
  log.debug('请求成功', url, answer.statusCode)
  return answer.data
}
