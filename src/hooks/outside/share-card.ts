import { appConfig } from '@/config/app'
import { wechat } from '@/platform/wechat'
import { createLogger } from '@/utils/log'
import { sized } from '@/utils/pictures'
import { miniProgramType } from './open-mini-program'

const log = createLogger('Wechat')

/** What a detail page offers to share. */
export interface ShareDetail {
  preview_cover_url: string
  name: string
  /** The same thing on the web: behind the QR code, and for a WeChat too old for mini programs. */
  qr_url: string
  /** The same thing in the studio's mini program. */
  page_url: string
  /** A ready picture of the QR code. */
  qr_imgUrl?: string
}

/** What has no page on the web leads to the studio's site. */
type CardDetail = Partial<ShareDetail> & Pick<ShareDetail, 'name' | 'page_url'>

/** Sends a card to a WeChat chat, and answers whether it went; a tap on it opens the studio's mini program. */
export async function shareCard(
  { preview_cover_url, name, qr_url = appConfig.h5Site, page_url }: CardDetail,
  imageUrl = sized(preview_cover_url, 500, 400),
) {
  try {
    await wechat.share({
      scene: 'WXSceneSession',
      kind: appConfig.miniProgramOriginalId ? 'miniProgram' : 'web',
      title: name,
      href: qr_url,
      imageUrl,
      miniProgram: {
        id: appConfig.miniProgramOriginalId,
        path: page_url,
        type: miniProgramType,
        webUrl: qr_url,
      },
    })
    return true
  } catch (error) {
    log.info('The card was not sent:', error)
    return false
  }
}

/** Puts a link into the member's WeChat timeline. */
export async function shareLink({ name, qr_url = appConfig.h5Site }: CardDetail, imageUrl: string) {
  try {
    await wechat.share({ scene: 'WXSceneTimeline', kind: 'web', title: name, href: qr_url, imageUrl })
  } catch (error) {
    log.info('The link was not shared:', error)
  }
}

/** Puts a picture into the member's WeChat timeline. */
export async function sharePicture(imageUrl: string, { name, qr_url }: ShareDetail) {
  try {
    await wechat.share({ scene: 'WXSceneTimeline', kind: 'image', title: name, href: qr_url, imageUrl })
  } catch (error) {
    log.info('The picture was not shared:', error)
  }
}
