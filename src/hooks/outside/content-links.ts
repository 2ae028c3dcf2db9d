import type { Banner } from '@/api/types'
import { formatAddress, openAddress, parseAddress, phone, push } from '@/shell'
import { useAppStore } from '@/store'
import { webAddress } from '@/utils/web-address'
import { openMiniProgram } from './open-mini-program'

/** The page that shows each kind of content the studio can point to. */
const contentPages: Record<number, string> = {
  2: 'pages/stalking/detail/index',
  3: 'pages/stalking/series/detail',
  4: 'pages/shortvideo/detail/index',
  6: 'pages/video/detail/index',
  7: 'pages/activity/detail/index',
  10: 'pages/news/detail/index',
  11: 'pages/course/detail/index',
  15: 'pages/meditate/audio',
  21: 'pages/buyCard/detail/index',
  25: 'pages/meditate/sound-detail',
  40: 'pages/news/index',
}

/** Link types of banners that hold an address instead of an id. */
const appOrWeb = 20
const web = 30

/** Opens the page of a link type; nothing for a type without one. */
export async function jumpByLinkType(linkType: number, query: { id: string | number }) {
  const page = contentPages[linkType]
  if (page) await push(page, query)
}

/** Content is written on the server: only web addresses and the app's own pages open. */
export async function handleBannerTap(
  { link_type, link }: Pick<Banner, 'link_type' | 'link'>,
  { mayLeaveApp = true } = {},
) {
  const address = String(link || '').trim()
  if (!address) return
  if (link_type !== appOrWeb && link_type !== web) return jumpByLinkType(link_type, { id: address })

  const [, route] = /app:\/\/(.*)/i.exec(address) ?? []
  if (route && link_type === appOrWeb) return openAddress(route)
  if (!webAddress(address)) return

  const host = { route: 'pages/webview/index', query: { url: address } }
  const inWechat = link_type === appOrWeb && parseAddress(address).query.is_jump_mp === 'true'
  return inWechat && mayLeaveApp ? openMiniProgram(formatAddress(host)) : push(host.route, host.query)
}

/** The banners that are meant for this member and phone: their links and titles say so. */
export function filterBanners<T extends Banner>(banners: T[]): T[] {
  const { isLogin, userInfo } = useAppStore()

  return banners.filter(({ link_type, link, title }) => {
    if (!link || (link_type !== appOrWeb && link_type !== web)) return true
    const flags = parseAddress(String(link)).query
    if (flags.is_new_show === 'true') return isLogin && !!userInfo.is_participate_promotion
    if (title === 'wenzhou') return isLogin && !!userInfo.is_participate_wenzhou_promotion
    if (title === 'beijing') return isLogin && !!userInfo.is_participate_beijing_promotion
    const systems = ['ios', 'android', 'weixin', 'h5'].filter((system) => flags[`is_${system}`] === 'true')
    return !systems.length || systems.includes(phone.os)
  })
}
