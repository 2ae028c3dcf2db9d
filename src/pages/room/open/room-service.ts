import { cloudRoomApi } from '@/api/CloudRoomApi'
import { liveRole } from '@/api/records/rooms'
import { noteFailure } from '@/hooks/asking/failures'
import type { RoomPass } from '@/hooks/enter-room'
import { dialog, toast } from '@/shell'
import { createLogger } from '@/utils/log'
import { getDefaultVideoEncParams } from '../common/encoders'
import type { IMService } from '../common/im-service'
import type { TRTCService } from '../common/trtc-service'
import { storedBeautyLevel } from '../common/use-own-devices'
import type { RoomChat } from '../common/use-room-chat'
import type { RoomCountDown } from '../common/use-room-count-down'
import type { Roster } from '../common/use-roster'
import type { Visit } from '../common/use-visit'
import { roomStateCmd } from '../protocol/commands'
import { readGroupConfig } from '../protocol/group-config'
import { followCommands } from './follow-commands'
import type { RoomStore } from './room-store'
import type { Recording } from './use-recording'

const log = createLogger('RoomService')

const maxRetries = 3

interface Parts {
  visit: Visit
  im: IMService
  trtc: TRTCService
  roster: Roster
  chat: RoomChat
  countDown: RoomCountDown
  store: RoomStore
  recording: Recording
  coursewareId: number
}

export type RoomService = ReturnType<typeof createRoomService>

/** Brings an open class up, step by step and with retries, and keeps it in step with the other phones. */
export function createRoomService(parts: Parts) {
  const { visit, im, trtc, roster, chat, countDown, store, recording, coursewareId } = parts
  let retryCount = 0
  let isStateKnown = false

  /** Settles after the first attempt, also when that has ended in the offer of another. */
  async function initRoom(pass: RoomPass) {
    try {
      await attempt(pass)
    } catch (error) {
      if (visit.isOver) return
      if (retryCount++ >= maxRetries) throw error
      log.warn(error)
      void offerRetry(pass)
    }
    const watchesRecordings = store.userRole === liveRole.COACH || store.canRecording
    if (watchesRecordings && !visit.isOver) recording.getRecordingState(true).catch(noteFailure)
  }

  async function attempt(pass: RoomPass) {
    const steps = [
      listen,
      roster.load,
      getCourseware,
      () => loadRoomState(true),
      () => enterTRTCRoom(pass),
      setupTRTCParams,
      chat.refreshUnreadCount,
    ]
    for (const step of steps) if (!visit.isOver) await step()
  }

  async function offerRetry(pass: RoomPass) {
    const retries = await dialog({ content: '房间初始化失败，是否重试？', confirm: '重试', cancel: '退出' })
    if (visit.isOver) return
    if (!retries) return visit.leave()
    trtc.exitRoom()
    roster.forgetPresence()
    await initRoom(pass).catch(log.error)
  }

  function listen() {
    im.listen({
      roleOf: roster.roleOf,
      onCommand: followCommands({ store, roster, devices: trtc.devices, loadRoomState }),
      onState: (told) => Object.assign(store.roomState, told),
      onChat(messages) {
        store.addMessages(messages)
        void chat.refreshUnreadCount()
      },
      onRevoked: (messages) => store.markMessages(messages, 'isRevoked'),
    })
    im.getMessageList().then(store.addHistory, log.warn)
  }

  async function getCourseware() {
    if (!coursewareId) return
    const pages = (await cloudRoomApi.getCoursewareById(coursewareId))?.content ?? []
    store.coursewareList = pages.map(({ file_url_path, type, cover_path }) => ({
      url: file_url_path,
      type,
      poster: cover_path ?? '',
    }))
  }

  /** The stages are read once; from then on the coach's commands are ahead of what the server keeps. */
  async function loadRoomState(initial = !isStateKnown) {
    try {
      const { roomState, mettingState } = readGroupConfig((await im.getGroupProfile()).groupCustomField)
      Object.assign(store.roomState, roomState)
      if (initial) store.setRoomCoursewareState(mettingState)
      if (!isStateKnown) trtc.devices.stopForbidden(store.isForbidden)
      isStateKnown = true
    } catch (error) {
      log.warn(error)
      if (!visit.isOver) toast(`获取房间失败${visit.roomId}"get room state config${visit.roomId}"`)
    }
    countDown.startCountDown(store.roomState.status)
  }

  function enterTRTCRoom(pass: RoomPass) {
    try {
      trtc.enterRoom(pass)
    } catch (error) {
      toast(`进房失败: ${visit.roomId}`)
      throw error
    }
  }

  function setupTRTCParams() {
    const { course_type, type } = visit.courseInfo
    trtc.setupTRTCParams(getDefaultVideoEncParams(course_type || type), storedBeautyLevel())
  }

  trtc.engine.on('onEnterRoom', (result) => {
    toast(result > 0 ? '进房成功' : '进房失败')
    if (result <= 0) log.warn(`Not entered: ${result}`)
  })

  // The server doesn't keep how far a video has played, so the coach tells everybody who comes.
  trtc.engine.on('onRemoteUserEnterRoom', (userId) => {
    if (!store.isDirector || !isStateKnown) return
    const { coursewareVideoState: state, slideShowIndex, videoCurrentTime: currentTime } = store
    const message = { userId, state, slideShowIndex, currentTime }
    void im.sendCustomMessage({ command: roomStateCmd.VIDEO_STATE_CHANGE, message })
  })

  return {
    initRoom,
    /** Reads the state if it has never been read. False when it still isn't known. */
    async makeSureOfState() {
      if (!isStateKnown && !visit.isOver) await loadRoomState()
      return isStateKnown && !visit.isOver
    },
  }
}
