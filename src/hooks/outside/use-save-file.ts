import type { LocalFile } from '@/platform/files'
import { media } from '@/platform/pictures/media'
import { toast } from '@/shell'

/** Puts pictures into the phone's album, and tells the member how it went. */
export function useSaveFile() {
  async function saveImage(picture: LocalFile | string) {
    try {
      await media.saveToAlbum(picture)
      toast('下载成功')
    } catch (error) {
      toast('下载失败')
      throw Object.assign(new Error('下载失败', { cause: error }), { msg: '下载失败' })
    }
  }

  async function downloadImage(url: string) {
    await saveImage(url)
    return true
  }

  return { saveImage, downloadImage }
}
