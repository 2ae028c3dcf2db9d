/*
 * Hands a card or a finished poster to WeChat. A share that fails is logged and not thrown on, so
 * callers go on as after a success.
 */
import type { LocalFile } from '@/platform/files'
import { wechat, type WechatShare } from '@/platform/wechat'
import { toast } from '@/shell'
import { createLogger } from '@/utils/log'

const log = createLogger('Wechat')

export type Scene = WechatShare['scene']

/** What became of it in WeChat, the member has seen there. */
export const shareToWechat = (card: WechatShare) =>
  wechat.share(card).catch((error) => log.info('Nothing was shared:', error))

export async function sendPoster(
  file: LocalFile | undefined,
  scene: Scene,
  words: Partial<WechatShare> = {},
) {
  // `words` is spread first, so it can't replace the scene, the kind or the poster's path.
  if (file) await shareToWechat({ ...words, scene, kind: 'image', imageUrl: file.path })
  else toast('海报生成失败')
}
