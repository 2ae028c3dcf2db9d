import { watch } from 'vue'
import { appConfig } from '@/config/app'
import type { RoomPass } from '@/hooks/enter-room'
import { rtc } from '@/platform/live/rtc'
import {
  TRTCAppSceneVideoCall,
  TRTCAudioRouteSpeaker,
  TRTCVideoStreamTypeBig,
  type EncoderParams,
} from '@/platform/live/rtc-engine'
import { toast } from '@/shell'
import { createLogger } from '@/utils/log'
import type { RoomUser } from '../protocol/users'
import { useOwnDevices } from './use-own-devices'
import type { Visit } from './use-visit'

const log = createLogger('TRTCService')

export type TRTCService = ReturnType<typeof useTRTCService>

/** The engine for the length of a visit: with its end the room is left and every device is off. */
export function useTRTCService(visit: Visit) {
  const engine = rtc.createInstance()
  const devices = useOwnDevices(engine, visit)
  /** Whose pictures are being fetched. */
  const pulled = new Set<string>()

  function pullOnly(userIds: string[]) {
    for (const userId of pulled) {
      if (userIds.includes(userId)) continue
      pulled.delete(userId)
      engine.stopRemoteView(userId, TRTCVideoStreamTypeBig)
    }
    for (const userId of userIds) {
      if (pulled.has(userId)) continue
      try {
        engine.startRemoteView(userId, TRTCVideoStreamTypeBig, userId)
        pulled.add(userId)
      } catch (error) {
        log.error(`No picture of ${userId}`, error)
      }
    }
  }

  function exitRoom() {
    devices.stopVideo()
    devices.stopAudio()
    engine.stopBackgroundAudioSession?.()
    pullOnly([])
    engine.exitRoom()
  }

  engine.on('onFirstVideoFrame', ({ userId }) => log.debug(`First frame of ${userId}`))
  engine.on('onError', ({ code }) => code === 'room' && toast('连接已断开，请重新进入课堂'))
  visit.onEnd(() => {
    try {
      exitRoom()
    } finally {
      engine.off('*')
      rtc.destroyInstance()
    }
  })

  return {
    engine,
    devices,
    /** The outcome comes as `onEnterRoom`. */
    enterRoom: (pass: RoomPass) =>
      engine.enterRoom({ ...pass, sdkAppId: Number(appConfig.trtcAppId) }, TRTCAppSceneVideoCall),
    exitRoom,

    /** A page without a camera names no beauty level. */
    setupTRTCParams(encoder: EncoderParams, beautyLevel?: number) {
      engine.setVideoEncoderParam(encoder)
      engine.setAudioRoute(TRTCAudioRouteSpeaker)
      if (beautyLevel !== undefined) devices.prepareCamera(beautyLevel)
    },

    /** Fetches the pictures of those whom the page shows while their cameras are on, and nobody else's. */
    showVideosOf(shown: () => (RoomUser | undefined)[]) {
      const wanted = () =>
        shown().flatMap((user) => (user?.isVideoAvailable && !user.isOwn ? user.userID : []))
      visit.onEnd(watch(wanted, pullOnly))
    },
  }
}
