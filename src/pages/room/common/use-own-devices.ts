import { reactive } from 'vue'
import { TRTCBeautyStyleNature, type RtcEngine } from '@/platform/live/rtc-engine'
import { onHide, phone, storage, toast } from '@/shell'
import { createLogger } from '@/utils/log'
import type { Mute } from '../protocol/commands'
import type { Visit } from './use-visit'

const log = createLogger('TRTCService')

export const usualBeautyLevel = 5
export const storedBeautyLevel = () => storage.get<number>('room_beauty_level') ?? usualBeautyLevel

export type OwnDevices = ReturnType<typeof useOwnDevices>

/** The own microphone and camera. Both begin off, and the camera rests while the page is hidden. */
export function useOwnDevices(engine: RtcEngine, visit: Visit) {
  const devices = reactive({
    /** Mind the names: true while the microphone, or the camera, is ON. */
    localAudioMuteState: false,
    localVideoMuteState: false,
    /** The camera is off only because the page was hidden. */
    isAutoCloseVideo: false,
    isFrontCamera: true,
    beautyLevel: storedBeautyLevel(),

    /** `isForbidden`: the class is muted. Switching off is always allowed. */
    switchAudio(isForbidden = false) {
      if (devices.localAudioMuteState) stopAudio()
      else if (isForbidden) toast('管理员已禁用音频')
      else devices.localAudioMuteState = attempt(() => engine.startLocalAudio())
    },
    switchVideo(isForbidden = false) {
      if (devices.localVideoMuteState) stopVideo()
      else if (isForbidden) toast('管理员已禁用视频')
      else startVideo()
    },
    stopAudio,
    stopVideo,
    /** What was switched on before the class was known to be muted. */
    stopForbidden(isForbidden: (mute: Mute) => boolean) {
      if (isForbidden('muteAudio')) stopAudio()
      if (isForbidden('muteVideo')) stopVideo()
    },
    /** Brings back a camera that hiding the page had turned off. */
    resumeVideo() {
      if (devices.isAutoCloseVideo) startVideo()
    },
    switchCamera() {
      devices.isFrontCamera = !devices.isFrontCamera
      attempt(() => {
        engine.switchCamera(devices.isFrontCamera)
        sendUnmirrored()
      })
    },
    prepareCamera(beautyLevel: number) {
      sendUnmirrored()
      beautify(beautyLevel)
    },
    /** Kept for the next room too. */
    setBeautyLevel(level: number) {
      if (attempt(() => beautify(level))) storage.set('room_beauty_level', level)
    },
  })

  /** False when the engine refused, or the visit is over. */
  function attempt(run: () => void) {
    if (visit.isOver) return false
    try {
      run()
      return true
    } catch (error) {
      log.error(error)
      return false
    }
  }

  function startVideo() {
    devices.isAutoCloseVideo = false
    devices.localVideoMuteState = attempt(() => engine.startLocalPreview(devices.isFrontCamera, visit.userId))
  }

  function stopVideo() {
    if (devices.localVideoMuteState) engine.stopLocalPreview()
    devices.localVideoMuteState = devices.isAutoCloseVideo = false
  }

  function stopAudio() {
    if (devices.localAudioMuteState) engine.stopLocalAudio()
    devices.localAudioMuteState = false
  }

  function beautify(level: number) {
    engine.setBeautyLevel(level)
    engine.setBeautyStyle(TRTCBeautyStyleNature)
    devices.beautyLevel = level
  }

  /** An iPhone would swap the coach's left and right for everybody else. */
  function sendUnmirrored() {
    if (phone.os === 'ios') engine.setVideoEncoderMirror(false)
  }

  onHide(() => {
    if (!devices.localVideoMuteState) return
    stopVideo()
    devices.isAutoCloseVideo = true
  })

  // A button must not say "on" for a device that never started.
  engine.on('onError', ({ code }) => {
    if (code === 'camera') {
      stopVideo()
      toast('无法打开摄像头，请检查设备和权限')
    } else if (code === 'microphone') {
      stopAudio()
      toast('无法打开麦克风，请检查设备和权限')
    }
  })

  return devices
}
