import { media } from '@/platform/pictures/media'
import { dialog, toast } from '@/shell'

/** Saves a picture that the member pressed long to the album; `ask` asks first. */
export async function savePicture(url: string, { ask = false } = {}) {
  if (ask && !(await dialog({ title: '提示', content: '是否保存图片到相册？' }))) return
  try {
    await media.saveToAlbum(url)
    toast('保存成功')
  } catch {
    toast('保存失败')
  }
}
