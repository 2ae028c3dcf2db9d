import type { LocalFile } from '@/platform/files'
import { media } from '@/platform/pictures/media'
import { wechat, type WechatShare } from '@/platform/wechat'
import { toast } from '@/shell'
import { createLogger } from '@/utils/log'

const log = createLogger('Wechat')

export type Scene = WechatShare['scene']

/** False too for a picture that couldn't be made. */
export async function saveToAlbum(file: LocalFile | undefined): Promise<boolean> {
  if (!file) return false
  return media.saveToAlbum(file).then(
    () => true,
    () => false,
  )
}

export async function saveAndTell(file: LocalFile | undefined, { errorIcon = true } = {}) {
  if (await saveToAlbum(file)) toast('保存成功', { icon: 'success' })
  else toast('保存失败', { icon: errorIcon ? 'error' : undefined })
}

/** What became of it in WeChat, the member has seen there. */
export const shareToWechat = (card: WechatShare) =>
  wechat.share(card).catch((error) => log.info('Nothing was shared:', error))

export async function sendPoster(
  file: LocalFile | undefined,
  scene: Scene,
  words: Partial<WechatShare> = {},
) {
  if (file) await shareToWechat({ ...words, scene, kind: 'image', imageUrl: file.path })
  else toast('海报生成失败')
}
