import { Camera, CameraResultType, CameraSource } from '@capacitor/camera'
import { explained, permissions, whileAsking } from '@/platform/permissions'
import type { LocalFile } from '@/platform/files'
import { media, type PickOptions } from '@/platform/pictures/media'
import { actionSheet, explain } from '@/shell'
import { camera } from './permissions'

/** The web view's own way to the camera says nothing to a member who has refused it. */
export async function takePicture(): Promise<File[]> {
  try {
    // As a file each picture would stay in the app's folder.
    const options = { source: CameraSource.Camera, resultType: CameraResultType.DataUrl }
    const { dataUrl, format } = await whileAsking(camera, () => Camera.getPhoto(options))
    const picture = await (await fetch(dataUrl!)).blob()
    return [new File([picture], `photo.${format}`, { type: `image/${format}` })]
  } catch {
    // The member took none.
    return []
  }
}

const { pick: pickInWebView } = media

/** In bytes. What is sent becomes text of several times its size on the way, for which the app must find room. */
const heaviest = 50 * 1024 * 1024

export async function pick(options: PickOptions): Promise<LocalFile[]> {
  const { kind, from } = options
  // The web view opens the camera only for who wants nothing else.
  if (from === 'both' && kind !== 'any') {
    const source = await actionSheet({ items: ['拍摄', '从相册选择'] })
    return source === null ? [] : pick({ ...options, from: source ? 'album' : 'camera' })
  }
  const picked = await (kind === 'video' && from === 'camera' ? film(options) : pickInWebView(options))
  const light = picked.filter(({ size }) => size <= heaviest)
  if (light.length < picked.length) void explain('单个文件不能超过 50 MB，请重新选择')
  return light
}

/** The web view asks for the camera by itself, but only where the system still lets it. */
async function film(options: PickOptions) {
  if ((await permissions.stateOf(camera)) !== 'denied') {
    const picked = pickInWebView(options)
    // Older web views don't tell when nothing was filmed, and the explanation would stay.
    const isBack = new Promise((done) => addEventListener('focus', done, { once: true }))
    await explained(camera, () => Promise.race([picked, isBack]))
    return picked
  }
  const isAllowed = await whileAsking(camera, async () => true).catch(() => false)
  return isAllowed ? pickInWebView(options) : []
}
