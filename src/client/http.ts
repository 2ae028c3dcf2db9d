import { request, type HttpAnswer, type NoAnswer } from '@/shell/http'
import { HttpError } from './errors'

export interface RequestOptions {
  /** Becomes the query; what is undefined is left out. */
  params?: object
  header?: Record<string, string>
  /** The caller alone answers a failure: nothing is shown. */
  disableAutoError?: boolean
  /** It changes nothing, so people may be offered to try again. Unless told, a GET counts as such a call. */
  onlyReads?: boolean
}

export interface RequestConfig extends RequestOptions {
  url: string
  method?: 'GET' | 'POST' | 'DELETE'
  data?: unknown
  timeout?: number
  onProgress?: (percent: number) => void
  signal?: AbortSignal
}

/** A public network answers whatever is asked with the page where people log in to it. */
const isWebPage = ({ data, header }: HttpAnswer) =>
  typeof data === 'string' && /^\s*</.test(data) && /html/.test(header['content-type'] ?? '')

/** One exchange: the body of a good answer, or an HttpError. */
export async function send(config: RequestConfig): Promise<unknown> {
  const { params, method, data, header, timeout = 30_000, onProgress, signal } = config
  const url = withQuery(config.url, params)
  const answer = await request({ url, method, data, header, timeout, onProgress, signal }).catch(
    (error: NoAnswer) => {
      throw new HttpError(0, url, undefined, error)
    },
  )
  const { statusCode, data: body } = answer
  if (statusCode < 200 || statusCode > 299) throw new HttpError(statusCode, url, body)
  if (isWebPage(answer)) throw new HttpError(0, url, undefined, { message: 'A web page came instead' })
  return body
}

function withQuery(url: string, params: object = {}) {
  const pairs = Object.entries(params).flatMap(([key, value]: [string, unknown]) => {
    if (value === undefined) return []
    const values = Array.isArray(value) ? value.map((one) => [`${key}[]`, one]) : [[key, value]]
    return values.map((pair) => pair.map((part) => encodeURIComponent(String(part))).join('='))
  })
  return pairs.length ? `${url}${url.includes('?') ? '&' : '?'}${pairs.join('&')}` : url
}
