import { decode } from '@/utils/codes'

export type Query = Record<string, string>
export type QueryInput = Record<string, unknown>

export interface Address {
  route: string
  query: Query
}

/**
 * A path with or without leading slash, perhaps with a query of its own (a link, a push message),
 * and the caller's query over it. This is the one place that decodes them.
 */
export function parseAddress(address: string, query: QueryInput = {}): Address {
  const cut = address.indexOf('?')
  const path = cut < 0 ? address : address.slice(0, cut)
  const result: Query = {}
  for (const pair of cut < 0 ? [] : address.slice(cut + 1).split('&')) {
    const equals = pair.indexOf('=')
    const key = decode(equals < 0 ? pair : pair.slice(0, equals))
    if (key) result[key] = equals < 0 ? '' : decode(pair.slice(equals + 1))
  }
  for (const [key, value] of Object.entries(query)) {
    if (value !== undefined && value !== null) {
      result[key] = typeof value === 'object' ? JSON.stringify(value) : String(value)
    }
  }
  return { route: path.replace(/^\/+/, ''), query: result }
}

/** The address as text, with a leading slash. This is the one place that encodes. */
export function formatAddress({ route, query }: Address): string {
  const pairs = Object.entries(query).map(
    ([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(value)}`,
  )
  return `/${route}${pairs.length ? '?' : ''}${pairs.join('&')}`
}
