import { media } from '@/platform/media'
import { dialog, toast } from '@/shell'

/** Puts a picture that the member held into the album, after a question where the page wants one. */
export async function savePicture(url: string, { ask = false } = {}) {
  if (ask && !(await dialog({ title: '提示', content: '是否保存图片到相册？' }))) return
  try {
    await media.saveToAlbum(url)
    toast('保存成功')
  } catch {
    toast('保存失败')
  }
}
