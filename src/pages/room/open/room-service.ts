/*
 * Brings a phone into an open class by a fixed series of steps, run one after another: listening
 * to the chat group, reading members, courseware and room state, then entering the video room. A
 * step that fails ends the attempt, and a new one starts again from the first step. What comes in
 * from the group goes to the room state, the stages and the store's messages. The engine's
 * listeners are set as soon as the service is created, before any attempt.
 */
import { cloudRoomApi } from '@/api/CloudRoomApi'
import { liveRole } from '@/api/records/rooms'
import { noteFailure } from '@/hooks/asking/failures'
import type { RoomPass } from '@/hooks/enter-room'
import { toast, usePage } from '@/shell'
import { quietly } from '@/ums'
import { createLogger } from '@/utils/log'
import { offerRetry } from '../common/class-questions'
import { getDefaultVideoEncParams } from '../common/encoders'
import { storedBeautyLevel } from '../common/use-own-devices'
import type { RoomParts } from '../common/use-room-parts'
import type { ClassState } from '../common/use-room-state'
import { roomStateCmd } from '../protocol/commands'
import { wholeNumber } from '../protocol/group-config'
import { followStages } from './follow-stages'
import type { RoomStore } from './room-store'
import type { Recording } from './use-recording'

const log = createLogger('RoomService')

const maxRetries = 3

/** Brings an open class up, step by step and with retries. */
export function createRoomService(
  { visit, im, trtc, roster, chat, roomState }: RoomParts,
  { isStateKnown, readRoomState, obey }: ClassState,
  store: RoomStore,
  recording: Recording,
) {
  const coursewareId = wholeNumber(usePage().query.courseware_id)
  const followStage = followStages(store, roster)
  let retryCount = 0

  /** Settles after the first attempt, also when that has ended in the offer of another. */
  async function initRoom(pass: RoomPass) {
    try {
      await attempt(pass)
    } catch (error) {
      if (visit.isOver) return
      // The count runs on over all attempts: the first three failures see 0, 1 and 2 here and lead
      // to an offer, the fourth sees 3 and throws.
      if (retryCount++ >= maxRetries) throw error
      log.warn(error)
      void offerRetry(visit, '房间初始化失败，是否重试？', '退出', () => retry(pass))
    }
    const watchesRecordings = store.userRole === liveRole.COACH || store.canRecording
    if (watchesRecordings && !visit.isOver) recording.getRecordingState(true).catch(noteFailure)
  }

  async function attempt(pass: RoomPass) {
    // The members come before the room state, since taking over the stages looks up the shown
    // member in the roster and leaves otherId alone if there is no such member.
    const steps = [
      listen,
      roster.load,
      getCourseware,
      readRoomState,
      () => enterTRTCRoom(pass),
      setupTRTCParams,
      chat.refreshUnreadCount,
    ]
    // A visit that ends during a step lets that step finish but begins no other.
    for (const step of steps) if (!visit.isOver) await step()
  }

  async function retry(pass: RoomPass) {
    trtc.exitRoom()
    roster.forgetPresence()
    // The throw of the last failure ends here, in the log.
    await initRoom(pass).catch(log.error)
  }

  function listen() {
    im.listen({
      roleOf: roster.roleOf,
      onCommand(told) {
        obey(told)
        followStage(told)
      },
      onState: (told) => Object.assign(roomState, told),
      onChat(messages) {
        store.addMessages(messages)
        void chat.refreshUnreadCount()
      },
      onRevoked: (messages) => store.markMessages(messages, 'isRevoked'),
    })
    // The history isn't awaited, and its failure is logged without ending the attempt.
    im.getMessageList().then(store.addHistory, log.warn)
  }

  async function getCourseware() {
    if (!coursewareId) return
    // The room itself asks whether to try again.
    const pages = (await quietly(() => cloudRoomApi.getCoursewareById(coursewareId)))?.content ?? []
    store.coursewareList = pages.map(({ file_url_path, type, cover_path }) => ({
      url: file_url_path,
      type,
      poster: cover_path ?? '',
    }))
  }

  function enterTRTCRoom(pass: RoomPass) {
    try {
      trtc.enterRoom(pass)
    } catch (error) {
      toast(`进房失败: ${visit.roomId}`)
      // Thrown on so that the attempt fails and initRoom can offer another.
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
    // Until the state has been read the store may still hold its defaults, page 0 and "stop", and
    // a newcomer would be sent to those.
    if (!store.isDirector || !isStateKnown.value) return
    const { coursewareVideoState: state, slideShowIndex, videoCurrentTime: currentTime } = store
    const message = { userId, state, slideShowIndex, currentTime }
    void im.sendCustomMessage({ command: roomStateCmd.VIDEO_STATE_CHANGE, message })
  })

  return { initRoom }
}
