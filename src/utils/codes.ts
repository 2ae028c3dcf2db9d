/** A part of an address. One that can't be decoded stays as it is. */
export function decode(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/** What a scanned or shared link says behind its question mark. The link may still be encoded as a whole. */
export function parseScannedLink(link: string | undefined): Record<string, string> {
  const text = link ?? ''
  const [, query = ''] = (text.includes('?') ? text : decode(text)).split('?')
  return Object.fromEntries(
    query
      .split('&')
      .map((pair) => pair.split('='))
      .filter(([key]) => key)
      .map(([key, value = '']) => [decode(key!), decode(value)]),
  )
}

/**
 * A sign-in code: a link with an id, or "…=id"; "=member_sign_code" follows when it is a member's own and not a
 * studio's.
 */
export function parseSignCode(text: string): { id: string; member: boolean } {
  const [, second = '', kind] = text.split('=').map((part) => part.split('&')[0])
  return { id: parseScannedLink(text).id || second, member: kind === 'member_sign_code' }
}

/** What names a page's subject: the link that it was scanned or shared by, else its own query. */
export const linkedQuery = (query: Record<string, string | undefined>) =>
  query.q ? parseScannedLink(query.q) : query
