import { cloudRoomApi } from '@/api/CloudRoomApi'
import type { ApiError } from '@/client/errors'
import { noteFailure, tellRefusal } from '@/hooks/asking/failures'
import { TRTCVideoStreamTypeSub, type RtcEngine } from '@/platform/live/rtc-engine'
import { dialog, toast, usePage } from '@/shell'
import { quietly } from '@/ums'
import { encoders } from '../common/encoders'
import type { Visit } from '../common/use-visit'
import type { RoomStore } from './room-store'

const askEvery = 30_000
/** The server's number for the screen, as against the camera. */
const screenMedia = 2

const refusals: Record<string, string> = {
  RECORDING_START_FAILED: '录屏开启失败',
  RECORDING_EXIST: '其他用户正在录屏',
  RECORDING_NOT_EXIST: '录屏已结束',
}

export type Recording = ReturnType<typeof useRecording>

/** A manager sends their screen into the room, and the server records it. */
export function useRecording(visit: Visit, engine: RtcEngine, store: RoomStore) {
  const page = usePage()
  const room_id = visit.roomId
  let clearRecordingPolling = () => {}
  /** The screen may be gone again before the server has answered that it records. */
  let isCaptured = false

  const isOwnRunning = () => store.recordingState === 'start' && store.selfRecording

  async function getRecordingState(initial = false) {
    const state = await cloudRoomApi.getRecordingState({ room_id })
    if (visit.isOver) return
    store.recordingState = state?.recording ? 'start' : 'stop'
    store.selfRecording = Boolean(state?.self_recording)
    if (initial) return void (isOwnRunning() && offerToGoOn())
    // Once the server has ended the recording, no button is left that would stop the capture.
    if (!isOwnRunning()) engine.stopScreenCapture()
    if (state?.recording) startRecordingPolling()
  }

  /** The server's recording outlives the page, but the screen's picture doesn't. */
  async function offerToGoOn() {
    const goesOn = await dialog({ title: '温馨提示', content: '当前正在录屏，确定继续录屏？' })
    if (goesOn) recordVideo()
    else await stopRecording()
  }

  function startRecordingPolling() {
    clearRecordingPolling()
    if (!visit.isOver) clearRecordingPolling = page.after(askEvery, poll)
  }

  /** A lost answer neither interrupts the class nor ends the asking. */
  async function poll() {
    try {
      await quietly(() => getRecordingState())
    } catch (error) {
      noteFailure(error)
      startRecordingPolling()
    }
  }

  function recordVideo() {
    if (visit.isOver) return
    engine.startScreenCapture(TRTCVideoStreamTypeSub, encoders.screen, { enableForegroundService: true })
  }

  async function startRecording() {
    isCaptured = true
    try {
      await cloudRoomApi.recordingStart({ room_id, media_id: screenMedia })
      Object.assign(store, { recordingState: 'start', selfRecording: true })
      if (isCaptured) startRecordingPolling()
      else await stopRecording()
    } catch (error) {
      tellRecordingRefusal(error)
      endCapture()
    }
  }

  async function stopRecording() {
    await cloudRoomApi.recordingStop({ room_id }).catch(tellRecordingRefusal)
    endCapture()
  }

  function endCapture() {
    if (!visit.isOver) engine.stopScreenCapture()
    Object.assign(store, { recordingState: 'stop', selfRecording: false })
    clearRecordingPolling()
  }

  /** The system can take the screen away, and a recording without a picture is none. */
  function onCaptureFailed() {
    isCaptured = false
    if (!isOwnRunning()) return toast('录屏开启失败')
    toast('录屏已结束')
    void stopRecording()
  }

  engine.on('onScreenCaptureStarted', () => isOwnRunning() || startRecording())
  engine.on('onError', ({ code }) => code === 'screen' && onCaptureFailed())
  visit.onEnd(() => clearRecordingPolling())

  return { getRecordingState, recordVideo, stopRecording }
}

function tellRecordingRefusal(error: unknown) {
  const words = refusals[String((error as ApiError).code)]
  if (words) toast(words)
  else tellRefusal(error)
}
