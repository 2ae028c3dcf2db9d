import { localFiles, type LocalFile } from '@/platform/files'
import { media } from '@/platform/pictures/media'
import { ServiceError } from '@/platform/service'
import { dialog, toast } from '@/shell'

/** Saves a picture that the member pressed long to the album. */
export async function savePicture(picture: string | LocalFile, icon?: 'success') {
  try {
    await media.saveToAlbum(picture)
    toast('保存成功', { icon })
  } catch {
    toast('保存失败')
  }
}

/** The same, but asks first, and only once the picture is there. */
export async function offerToSavePicture(url: string) {
  let file: LocalFile
  try {
    file = await localFiles.fetch(url)
  } catch (error) {
    // The store did answer, but not with a picture: there is nothing to offer.
    if (!(error instanceof ServiceError)) toast('下载失败')
    return
  }
  if (await dialog({ title: '提示', content: '是否保存图片到相册？' })) await savePicture(file, 'success')
}
