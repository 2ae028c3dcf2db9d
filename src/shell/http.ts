import { ref } from 'vue'
import { appConfig } from '@/config/app'
import { phone } from './phone'
import { sendWithProgress } from './send-with-progress'

/** How long to wait for a sign of life, in ms, unless a call says otherwise. */
const patience = 60_000

interface HttpRequest {
  url: string
  method?: string
  data?: unknown
  header?: Record<string, string>
  timeout?: number
  /** Called with the percentage sent so far. */
  onProgress?: (percent: number) => void
  signal?: AbortSignal
}

export interface HttpAnswer {
  statusCode: number
  data: unknown
  header: Record<string, string>
}

/** Rejected when no answer came. */
export class NoAnswer extends Error {
  constructor(
    message: string,
    public networkType: string,
    public duration: number,
  ) {
    super(message)
  }
}

type Send = (url: string, init: RequestInit, onProgress?: (percent: number) => void) => Promise<Response>
let send: Send = (url, init, onProgress) =>
  onProgress ? sendWithProgress(url, init, onProgress) : fetch(url, init)

/** Tests hand in a server in memory, a phone package its own network. Returns a function that puts the old one back. */
export function replaceTransport(next: Send) {
  const before = send
  send = next
  return () => {
    send = before
  }
}

const isOffline = ref(navigator.onLine === false)
for (const event of ['online', 'offline'])
  addEventListener(event, () => (isOffline.value = event === 'offline'))

/** `second.localhost`, the panel's second phone, is this machine, too. */
const thisMachine = /^((.+\.)?localhost|127\.0\.0\.1|\[::1\])$/

/** The local studio answers on its own laptop without any network, too. */
const needsNetwork = () => !appConfig.isLocalStudio || !thisMachine.test(location.hostname)

/** Can be watched. */
export const networkType = () => (isOffline.value && needsNetwork() ? 'none' : phone.network)

/** Stops an exchange after a silence, or when its caller does. Older phones lack `AbortSignal.timeout` and `.any`. */
function timeLimit(ms: number, caller?: AbortSignal) {
  const stop = new AbortController()
  if (caller?.aborted) stop.abort()
  caller?.addEventListener('abort', () => stop.abort())
  let timer: ReturnType<typeof setTimeout> | undefined
  const limit = {
    signal: stop.signal,
    isOver: false,
    end: () => clearTimeout(timer),
    renew() {
      limit.end()
      timer = setTimeout(() => {
        limit.isOver = true
        stop.abort()
      }, ms)
    },
  }
  limit.renew()
  return limit
}

/** Any status is an answer; only a request without one rejects. */
async function answering<T>(limit: ReturnType<typeof timeLimit>, run: () => Promise<T>): Promise<T> {
  const started = Date.now()
  try {
    if (networkType() === 'none') throw new Error('request:fail 网络不可用')
    return await run()
  } catch (error) {
    const isLate = limit.isOver || (error as Error).name === 'TimeoutError'
    throw new NoAnswer(isLate ? 'request:fail timeout' : String(error), networkType(), Date.now() - started)
  } finally {
    limit.end()
  }
}

export function request(options: HttpRequest): Promise<HttpAnswer> {
  const { url, method = 'GET', data, header = {}, timeout = patience, signal, onProgress } = options
  const isForm = typeof FormData !== 'undefined' && data instanceof FormData
  const body = isForm ? (data as FormData) : JSON.stringify(data)
  const hasBody = data !== undefined && method !== 'GET'
  const limit = timeLimit(timeout, signal)
  return answering(limit, async () => {
    const init: RequestInit = {
      method,
      headers: hasBody && !isForm ? { 'Content-Type': 'application/json', ...header } : header,
      body: hasBody ? body : undefined,
      signal: limit.signal,
      // One member's answers are not for the next, and some GET calls change something.
      cache: 'no-store',
    }
    // A film on a slow line takes its time.
    const onMove = (percent: number) => {
      limit.renew()
      onProgress?.(percent)
    }
    const answer = await send(url, init, isForm ? onMove : undefined)
    const text = await answer.text()
    return { statusCode: answer.status, data: parseBody(text), header: Object.fromEntries(answer.headers) }
  })
}

/**
 * Fetches a file, however long it takes while something arrives. `onProgress` hears the percentage, where the
 * server tells the size.
 */
export function download(
  url: string,
  { onProgress, signal }: { onProgress?: (percent: number) => void; signal?: AbortSignal } = {},
): Promise<{ statusCode: number; blob: Blob }> {
  const limit = timeLimit(patience, signal)
  return answering(limit, async () => {
    const answer = await send(url, { signal: limit.signal })
    const size = Number(answer.headers.get('content-length'))
    const reader = answer.body?.getReader()
    const parts: Uint8Array<ArrayBuffer>[] = []
    let arrived = 0
    while (reader) {
      const { done, value } = await reader.read()
      if (done) break
      limit.renew()
      parts.push(value)
      arrived += value.length
      if (size) onProgress?.((arrived / size) * 100)
    }
    const type = answer.headers.get('content-type') ?? ''
    return { statusCode: answer.status, blob: new Blob(parts, { type }) }
  })
}

function parseBody(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}
