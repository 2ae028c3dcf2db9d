import { upload, type RequestConfig, type RequestOptions, type UploadOptions } from '@/client'
import { ums } from './ums'

/** Calls of the partners' area name the member's own partner record, unless they name one themselves, or null. */
function partnerOf(url: string, params: { partner_id?: unknown } = {}) {
  const isAsked = /^crm\/(?!config\/detail|member\/member\/subscribes)/.test(url)
  if (!isAsked) return {}
  const own = params.partner_id === null ? undefined : ums.authService.user?.partner_id
  return { partner_id: params.partner_id || own || undefined }
}

let silence: RequestOptions['disableAutoError'] = false

/**
 * Nobody is told when the calls fail that `ask` makes before it returns: for what the app asks by itself. `about`
 * picks the failures that the caller tells in words of its own.
 */
export function quietly<T>(ask: () => T, about: typeof silence = true): T {
  const before = silence
  silence = about
  try {
    return ask()
  } finally {
    silence = before
  }
}

function send<T>({ params, header, ...call }: RequestConfig): Promise<T> {
  return ums.request({
    ...call,
    disableAutoError: silence || call.disableAutoError,
    params: { ...params, ...partnerOf(call.url, params) },
    header: { 'auth-type': 'member', ...header },
  }) as Promise<T>
}

/** How every API class reaches the server. Answers with the body's data, or rejects with ApiError or AuthError. */
export const memberRequest = {
  get: <T = unknown>(url: string, options?: RequestOptions) => send<T>({ ...options, url }),
  post: <T = unknown>(url: string, data?: unknown, options?: RequestOptions) =>
    send<T>({ ...options, url, method: 'POST', data }),
  /** A POST that only asks, as many of the server's lists and prices are. */
  read: <T = unknown>(url: string, data?: unknown, options?: RequestOptions) =>
    send<T>({ ...options, url, method: 'POST', data, onlyReads: true }),
  put: <T = unknown>(url: string, data?: unknown, options?: RequestOptions) =>
    send<T>({ ...options, url, method: 'PUT', data }),
  delete: <T = unknown>(url: string, options?: RequestOptions) =>
    send<T>({ ...options, url, method: 'DELETE' }),
  upload: <T = unknown>(url: string, options: UploadOptions) => upload(send, url, options) as Promise<T>,
}
