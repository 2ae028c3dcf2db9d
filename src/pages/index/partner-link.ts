import { push, replace, storage } from '@/shell'
import { useAppStore } from '@/store'
import { parseScannedLink } from '@/utils/codes'

/** The page of each kind of product that a partner can share. */
const productPages = [
  'pages/course/detail/index',
  'pages/stalking/detail/index',
  'pages/stalking/series/detail',
  'pages/shortvideo/detail/index',
  'pages/meditate/audio',
  'pages/video/detail/index',
  'pages/activity/detail/index',
  'pages/users/vip/index',
  'pages/buyCard/detail/index',
  'pages/buyCard/detail/index',
]
const promotion = '9'

/** The online classes, and the cards for them. */
const relatedPages: Record<number, string> = {
  2: 'pages/course/index?mode=2',
  3: 'pages/buyCard/list/index?mode=2',
}

/** A partner's link, scanned or shared: it names who sent the member, and what to show them. */
export async function handlePartnerLink(link: string) {
  const { partner_id = '', partner_name, product_type, product_id, related_page } = parseScannedLink(link)
  storage.set('partner_member_id', partner_id)

  if (product_type && product_id) {
    const page = productPages[Number(product_type)]
    const key = product_type === promotion ? 'promotion_id' : 'id'
    if (page) await push(page, { [key]: product_id })
  } else if (partner_name && !useAppStore().isLogin) {
    await replace('/pages/users/login/index', { partner_name })
  } else {
    const page = relatedPages[Number(related_page)]
    if (page) await push(page)
  }
}
