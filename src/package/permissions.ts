/*
 * Answers permission questions on Android through the camera and microphone plug-ins, and leaves
 * the state of other names to the function that was there before. An asker resolves when access is
 * granted and throws otherwise.
 */
import { Camera } from '@capacitor/camera'
import { Microphone } from '@mozartec/capacitor-microphone'
import { permissions, type Permissions } from '@/platform/permissions'
import { ServiceError } from '@/platform/service'

export const camera = 'android.permission.CAMERA'

/** Android's web view doesn't say what the member allows. These plug-ins do, and ask in its place. */
const states: Record<string, () => Promise<string>> = {
  [camera]: async () => (await Camera.checkPermissions()).camera,
  'android.permission.RECORD_AUDIO': async () => (await Microphone.checkPermissions()).microphone,
}

/**
 * Taken at load, before handInPhone hands in the replacement, so the fallback below doesn't lead
 * back to itself.
 */
const { stateOf: stateInWebView } = permissions

function refuseUnless(state: string) {
  if (state !== 'granted') throw new ServiceError('refused', '未获得权限')
}

export const androidPermissions: Partial<Permissions> = {
  async stateOf(name) {
    const state = await (states[name] ?? stateInWebView)(name)
    // Other answers, such as "prompt-with-rationale", count as not yet decided.
    return state === 'granted' || state === 'denied' ? state : 'prompt'
  },
  askers: {
    [camera]: async () => refuseUnless((await Camera.requestPermissions({ permissions: ['camera'] })).camera),
    'android.permission.RECORD_AUDIO': async () =>
      refuseUnless((await Microphone.requestPermissions()).microphone),
  },
}
