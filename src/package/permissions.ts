import { Camera, CameraResultType, CameraSource } from '@capacitor/camera'
import { Microphone } from '@mozartec/capacitor-microphone'
import { permissions, whileAsking, type Permissions } from '@/platform/permissions'
import { media, type PickOptions } from '@/platform/pictures/media'
import { ServiceError } from '@/platform/service'

const camera = 'android.permission.CAMERA'

/** Android's web view doesn't say what the member allows. These plug-ins do, and ask in its place. */
const states: Record<string, () => Promise<string>> = {
  [camera]: async () => (await Camera.checkPermissions()).camera,
  'android.permission.RECORD_AUDIO': async () => (await Microphone.checkPermissions()).microphone,
}

const { stateOf: stateInWebView } = permissions

function refuseUnless(state: string) {
  if (state !== 'granted') throw new ServiceError('refused', '未获得权限')
}

export const androidPermissions: Partial<Permissions> = {
  async stateOf(name) {
    const state = await (states[name] ?? stateInWebView)(name)
    return state === 'granted' || state === 'denied' ? state : 'prompt'
  },
  askers: {
    [camera]: async () => refuseUnless((await Camera.requestPermissions({ permissions: ['camera'] })).camera),
    'android.permission.RECORD_AUDIO': async () =>
      refuseUnless((await Microphone.requestPermissions()).microphone),
  },
}

/** The web view's own way to the camera says nothing to a member who has refused it. */
export async function takePicture(): Promise<File[]> {
  try {
    const options = { source: CameraSource.Camera, resultType: CameraResultType.Uri }
    const { webPath, format } = await whileAsking(camera, () => Camera.getPhoto(options))
    const picture = await (await fetch(webPath!)).blob()
    return [new File([picture], `photo.${format}`, { type: `image/${format}` })]
  } catch {
    // The member took none.
    return []
  }
}

const { pick: pickInWebView } = media

/** Nor does its way to film: here it is only used where the system lets it, or would ask. */
export async function pick(options: PickOptions) {
  const films = options.kind === 'video' && options.from === 'camera'
  if (films && (await permissions.stateOf(camera)) === 'denied') {
    const isAllowed = await whileAsking(camera, async () => true).catch(() => false)
    if (!isAllowed) return []
  }
  return pickInWebView(options)
}
