import { localFiles, type LocalFile } from '@/platform/files'
import { media } from '@/platform/pictures/media'
import { ServiceError } from '@/platform/service'
import { dialog, toast } from '@/shell'

/** False too for a picture that couldn't be made. */
export async function saveToAlbum(picture: string | LocalFile | undefined): Promise<boolean> {
  if (!picture) return false
  return media.saveToAlbum(picture).then(
    () => true,
    () => false,
  )
}

/** Saves a picture to the album and tells the member how it went, with an icon where one is given for that. */
export async function savePicture(
  picture: string | LocalFile | undefined,
  saved?: 'success',
  failed?: 'error',
) {
  if (await saveToAlbum(picture)) toast('保存成功', { icon: saved })
  else toast('保存失败', { icon: failed })
}

/** Asks whether to save a picture, and only once it is there. */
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
