/*
 * Packs a file and its text fields into one form, has the caller's `request` post it, and hands
 * back the answer, parsed first when it comes as text. Network failures get a message of their own
 * on the way out.
 */
import { createLogger } from '@/utils/log'
import { ApiError, type AuthError } from './errors'
import type { RequestConfig } from './http'

const log = createLogger('ApiClient')

export interface UploadOptions extends Pick<RequestConfig, 'header' | 'timeout' | 'onProgress' | 'signal'> {
  file: File
  /** Of the file's field in the form. */
  name?: string
  formData?: Record<string, string>
}

/** Sends a file as a form, by `request`. Nothing is shown when it fails: the caller tells of that. */
export async function upload(
  request: (call: RequestConfig) => Promise<unknown>,
  url: string,
  { file, name = 'file', formData = {}, timeout = 60_000, ...options }: UploadOptions,
): Promise<unknown> {
  log.debug('发起文件上传', url, file.name, name)
  const data = new FormData()
  for (const [field, value] of Object.entries(formData)) data.append(field, value)
  data.append(name, file)

  const call: RequestConfig = { ...options, url, method: 'POST', data, timeout, disableAutoError: true }
  const answer = await request(call).catch((error: ApiError | AuthError) => {
    // A refusal by the server or an auth error goes on untouched; only a failed connection is
    // reworded.
    if (!(error instanceof ApiError && error.isNetworkError)) throw error
    const reason = error.cause?.failure?.message || '未知错误'
    log.error('文件上传失败', reason)
    // Changes the message on the same object, so the caller can still test for ApiError and read
    // `cause`.
    throw Object.assign(error, { message: `文件上传失败: ${reason}` })
  })
  log.debug('文件上传成功', url)
  return typeof answer === 'string' ? parse(answer) : answer
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch (error) {
    log.error('上传响应解析失败')
    throw new Error(`上传响应解析失败: ${(error as Error).message}`, { cause: error })
  }
}
