import { appConfig } from '@/config/app'

/** The full address of a stored file; empty for none, so that the page's own picture can stand in. */
export function toOssUrl(path: string | null | undefined): string {
  if (!path) return ''
  return path.includes('http') ? path : appConfig.ossPath + path
}

const treatment = /[?&]x-oss-process=[^&]*/

/** What iPhones take, and most browsers can't show. */
const isHeic = (url: string) => /\.heic(\?|$)/i.test(url)

/** A stored picture in its own size. */
export function fullSized(path: string | null | undefined): string {
  const url = toOssUrl(path).replace(treatment, '')
  return isHeic(url) ? `${url}${url.includes('?') ? '&' : '?'}x-oss-process=image/format,png` : url
}

/** A stored picture in the size that is shown: m_fill cuts it to fit, m_mfit keeps it whole. */
export function sized(
  path: string | null | undefined,
  width: number,
  height: number,
  mode: 'm_fill' | 'm_mfit' = 'm_fill',
): string {
  const url = toOssUrl(path).replace(treatment, '')
  // A picture that was just taken isn't stored yet.
  if (!url || url.startsWith('blob:')) return url
  const resize = `image/resize,${mode},w_${width},h_${height}`
  const readable = isHeic(url) ? ',image/format,png' : ''
  return `${url}${url.includes('?') ? '&' : '?'}x-oss-process=${resize}${readable}`
}
