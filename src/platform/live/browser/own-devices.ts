/*
 * Connects the three captures with the browser's media calls, the camera preview and the encoder
 * settings. A capture that changes first updates its preview or screen event, then calls
 * `onChange`; whoever listens reads the new state back through `published` and `sourceOf`.
 */
import { whileAsking } from '../../permissions'
import type { Device, EncoderParams } from '../rtc-engine'
import { createCapture } from './capture'
import type { Emit } from './others'
import type { Source } from './peer'
import { views } from './views'

/**
 * A resolution of `640x360` at 15 fps becomes width 640, height 360 and frameRate 15. Bare numbers
 * are wishes, so a camera without that size still opens with a near one.
 */
function pictureOf(encoder: EncoderParams | undefined): MediaTrackConstraints {
  if (!encoder) return {}
  // A phone turns them round by itself while it is held upright.
  const [width, height] = encoder.videoResolution.split('x').map(Number)
  return { width, height, frameRate: encoder.videoFps }
}

/** The microphone, the camera and the screen of this browser. `onChange` hears of every new track and every stop. */
export function createOwnDevices(emit: Emit, onChange: () => void) {
  const encoders: Partial<Record<Device, EncoderParams>> = {}
  const preview = { viewId: '', isFront: true }

  const captureOf = (code: Device, follow?: () => void) =>
    createCapture({
      onChange() {
        follow?.()
        onChange()
      },
      onFail: (message) => emit('onError', { code, message }),
    })
  const microphone = captureOf('microphone')
  const camera = captureOf('camera', showPreview)
  const screen = captureOf('screen', tellOfScreen)
  const captures = { microphone, camera, screen }

  function showPreview() {
    const { viewId, isFront } = preview
    if (camera.track) views.set(viewId, { stream: new MediaStream([camera.track]), isMirrored: isFront })
    else views.delete(viewId)
  }

  function tellOfScreen() {
    // The capture sets `isOn` before it calls. A declined picker was never on, so it brings an
    // error but no stop event.
    emit(screen.isOn ? 'onScreenCaptureStarted' : 'onScreenCaptureStopped')
  }

  function openCamera() {
    const video = { ...pictureOf(encoders.camera), facingMode: preview.isFront ? 'user' : 'environment' }
    void camera.start(() =>
      whileAsking('android.permission.CAMERA', () => navigator.mediaDevices.getUserMedia({ video })),
    )
  }

  return {
    ...captures,
    // `isOn` holds while the camera is turned round, so the others don't see the video go and come
    // back.
    published: () => ({ audio: microphone.isOn, video: camera.isOn }),
    sourceOf: (device: Device): Source => ({
      track: captures[device].track,
      kbps: encoders[device]?.videoBitrate,
    }),
    startMicrophone() {
      const audio = { echoCancellation: true, noiseSuppression: true }
      void microphone.start(() =>
        whileAsking('android.permission.RECORD_AUDIO', () => navigator.mediaDevices.getUserMedia({ audio })),
      )
    },
    startCamera(isFront: boolean, viewId: string) {
      // The former view is emptied at once; the new one fills when the track arrives.
      views.delete(preview.viewId)
      Object.assign(preview, { isFront, viewId })
      openCamera()
    },
    turnCamera(isFront: boolean) {
      preview.isFront = isFront
      // `isWanted` also covers an open permission question: turning then starts anew, and the
      // earlier answer is discarded.
      if (camera.isWanted) openCamera()
    },
    setCameraEncoder(encoder: EncoderParams) {
      encoders.camera = encoder
      // A camera that can't do it goes on as it is.
      camera.track?.applyConstraints(pictureOf(encoder)).catch(() => undefined)
      // Makes the peers read the new bitrate, even if the track itself stays the same.
      onChange()
    },
    startScreen(encoder: EncoderParams) {
      // A second tap must not open a second picker.
      if (screen.isWanted) return
      // Stored before the start, so the bitrate is there when the first track is sent.
      encoders.screen = encoder
      void screen.start(() => navigator.mediaDevices.getDisplayMedia({ video: pictureOf(encoder) }))
    },
    stopAll: () => Object.values(captures).forEach((capture) => capture.stop()),
  }
}
