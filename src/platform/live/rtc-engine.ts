/** The words of the service that carries picture and sound of a live class. */

export const TRTCAppSceneVideoCall = 'video-call'
export const TRTCVideoStreamTypeBig = 'camera'
export const TRTCVideoStreamTypeSub = 'screen'
export const TRTCVideoResolution_480_270 = '480x270'
export const TRTCVideoResolution_640_360 = '640x360'
export const TRTCVideoResolution_960_540 = '960x540'
export const TRTCVideoResolution_1280_720 = '1280x720'
export const TRTCVideoResolutionModePortrait = 'portrait'
export const TRTCAudioRouteSpeaker = 'speaker'
export const TRTCBeautyStyleNature = 'nature'

export type StreamType = typeof TRTCVideoStreamTypeBig | typeof TRTCVideoStreamTypeSub
export type Device = 'microphone' | StreamType

export interface EnterParams {
  roomId: number
  userId: string
  sdkAppId: number
  userSig: string
}

export interface EncoderParams {
  videoResolution: `${number}x${number}`
  videoResolutionMode: typeof TRTCVideoResolutionModePortrait
  videoFps: number
  /** In kbps. */
  videoBitrate: number
  minVideoBitrate: number
  enableAdjustRes: boolean
}

export interface RtcError {
  /** The device that didn't start or was taken away, or the room that was lost. */
  code: Device | 'room'
  message: string
}

export interface RtcEvents {
  /** Above 0: entered. */
  onEnterRoom(result: number): void
  /** Also for each of those who were there first. */
  onRemoteUserEnterRoom(userId: string): void
  onRemoteUserLeaveRoom(who: { userId: string; reason: 'left' | 'lost' }): void
  onUserVideoAvailable(what: { userId: string; available: boolean }): void
  onUserAudioAvailable(what: { userId: string; available: boolean }): void
  onFirstVideoFrame(whose: { userId: string }): void
  onScreenCaptureStarted(): void
  onScreenCaptureStopped(): void
  onError(error: RtcError): void
}

/**
 * The own devices start off. Everybody's sound is heard; a picture comes only while a view of it is started, and
 * shows in the views of that id, whether they are mounted before the start or after it. Bad parameters throw.
 */
export interface RtcEngine {
  on<Event extends keyof RtcEvents>(event: Event, fn: RtcEvents[Event]): void
  /** Without `fn` every listener of the event goes; with "*" those of all events. */
  off<Event extends keyof RtcEvents>(event: Event | '*', fn?: RtcEvents[Event]): void

  enterRoom(params: EnterParams, scene: typeof TRTCAppSceneVideoCall): void
  /** At any moment, also while entering. The own devices go off with it. */
  exitRoom(): void

  startLocalPreview(front: boolean, viewId: string): void
  stopLocalPreview(): void
  switchCamera(front: boolean): void
  startLocalAudio(): void
  stopLocalAudio(): void

  startRemoteView(userId: string, streamType: StreamType, viewId: string): void
  stopRemoteView(userId: string, streamType: StreamType): void

  setVideoEncoderParam(params: EncoderParams): void
  setVideoEncoderMirror(on: boolean): void
  setAudioRoute(route: typeof TRTCAudioRouteSpeaker): void
  /** 0 to 9. */
  setBeautyLevel(level: number): void
  setBeautyStyle(style: typeof TRTCBeautyStyleNature): void

  startScreenCapture(
    streamType: typeof TRTCVideoStreamTypeSub,
    encoder: EncoderParams,
    sharing: { enableForegroundService: true },
  ): void
  stopScreenCapture(): void
  pauseScreenCapture(): void

  /** Where the system needs to be told that sound goes on behind other apps. True when it agreed. */
  startBackgroundAudioSession?(): boolean
  stopBackgroundAudioSession?(): boolean
  updateBackgroundAudioSession?(on: boolean): boolean
}
