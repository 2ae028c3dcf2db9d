import { isOwnPage } from '@/config/own-pages'
import type { Query } from '@/shell'
import { webAddress } from '@/utils/web-address'

interface Identity {
  mobile: string
  token: string
  /** Kept for the activity videos. */
  cardDeviceId?: string
}

/** Pages that show something else to a member who has logged in since: their address is made anew. */
const followingLogin = [
  '/new-welfare-h5/index',
  '/new-welfare-h5/banner',
  '/receive-coupon',
  '/activity/video-',
]
const tokenPages = [...followingLogin, '/coupons/20230325/giftpack', '/app-partner/service/index']

/** What a caller may hand over beside the address. */
const extras = ['hall_id', 'course_mode', 'service', 'redirect_url', 'id']

/** A page that routes by itself has its path, and its query, behind "#/". */
const pathOf = ({ pathname, hash }: URL) => pathname + (hash.startsWith('#/') ? hash.split('?')[0] : '')
const ownQuery = ({ search, hash }: URL) =>
  new URLSearchParams(hash.startsWith('#/') ? hash.split('?')[1] : search)
const queryStart = (address: string) => address.indexOf('?', address.indexOf('#/'))

const isAmong = (paths: string[], url: URL) => paths.some((path) => pathOf(url).includes(path))

export function followsLogin(address = '') {
  const url = webAddress(address)
  return url !== null && isOwnPage(url) && isAmong(followingLogin, url)
}

/** The address to show: the studio's own pages learn from it who the member is, all others nothing. */
export function addressFor(query: Query, { mobile, token, cardDeviceId }: Identity): string {
  const address = query.url ?? ''
  const url = webAddress(address)
  if (!url || !isOwnPage(url)) return address

  const bare = queryStart(address) < 0 ? address : address.slice(0, queryStart(address))
  const inApp = token ? { is_H5: 'true' } : {}
  const given = Object.fromEntries(extras.map((name) => [name, query[name]]))
  const is = (path: string) => isAmong([path], url)

  if (is('/new-welfare-h5/index')) {
    const redirect_url = query.redirect_url ?? ownQuery(url).get('redirect_url') ?? undefined
    return extend(bare, { token, redirect_url, ...inApp })
  }
  if (is('/activity/video-'))
    return extend(bare, { mobile, token, ...inApp, card_device_id: cardDeviceId, ...given })
  if (isAmong(followingLogin, url)) return extend(address, { mobile, token, ...inApp })
  return extend(address, { mobile, token: isAmong(tokenPages, url) ? token : undefined, ...given })
}

function extend(address: string, query: Record<string, string | undefined>) {
  const pairs = Object.entries(query).flatMap(([name, value]) =>
    value === undefined ? [] : [`${name}=${encodeURIComponent(value)}`],
  )
  return `${address}${queryStart(address) < 0 ? '?' : '&'}${pairs.join('&')}`
}
