import { phone } from './phone'

export interface HttpRequest {
  url: string
  method?: string
  data?: unknown
  header?: Record<string, string>
  timeout?: number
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

type Send = (url: string, init: RequestInit) => Promise<Response>
let send: Send = (url, init) => fetch(url, init)

/** Tests hand in a server in memory; a phone package its own network. */
export function useTransport(next: Send) {
  const before = send
  send = next
  return () => {
    send = before
  }
}

export function networkType(): string {
  return navigator.onLine === false ? 'none' : phone.network
}

export async function request(options: HttpRequest): Promise<HttpAnswer> {
  const { url, method = 'GET', data, header = {}, timeout = 60_000 } = options
  const started = Date.now()
  const isForm = typeof FormData !== 'undefined' && data instanceof FormData
  const hasBody = data !== undefined && method !== 'GET'
  try {
    if (networkType() === 'none') throw new Error('request:fail 网络不可用')
    const answer = await send(url, {
      method,
      headers: hasBody && !isForm ? { 'Content-Type': 'application/json', ...header } : header,
      body: hasBody ? (isForm ? (data as FormData) : JSON.stringify(data)) : undefined,
      signal: AbortSignal.timeout(timeout),
    })
    const text = await answer.text()
    return { statusCode: answer.status, data: parseBody(text), header: Object.fromEntries(answer.headers) }
  } catch (error) {
    const message =
      error instanceof Error && error.name === 'TimeoutError' ? 'request:fail timeout' : String(error)
    throw new NoAnswer(message, networkType(), Date.now() - started)
  }
}

function parseBody(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}
