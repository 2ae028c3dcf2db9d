import { Media } from '@capacitor-community/media'
import { localFiles, type LocalFile } from '@/platform/files'
import { phone } from '@/shell'

/** Puts a picture or a video beside the member's own. */
export async function saveToAlbum(file: LocalFile | string) {
  const { path, type } = await localFiles.bring(file)
  const options = { path: await toDataUrl(localFiles.open(path)) }
  const save = (album?: string) =>
    (type.startsWith('video/') ? Media.saveVideo : Media.savePhoto)({ ...options, albumIdentifier: album })
  if (phone.os === 'ios') return void (await save())

  const { path: ownFolder } = await Media.getAlbumsPath()
  const [storage] = ownFolder.split('/Android/')
  // What lies among all pictures outlives the app. Before Android 11 only the app's own folder is open to it.
  await save(`${storage}/Pictures`).catch(() => save(ownFolder))
}

const toDataUrl = (file: File) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(reader.result as string)
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(file)
  })
