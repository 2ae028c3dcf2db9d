import { inject, provide, ref, type InjectionKey } from 'vue'
import { onBackPress, onShow, usePage } from '@/shell'
import { createLogger } from '@/utils/log'
import { createIMService } from '../common/im-service'
import { useTRTCService } from '../common/trtc-service'
import { useRoomChat } from '../common/use-room-chat'
import { useRoomCountDown } from '../common/use-room-count-down'
import { useRoster } from '../common/use-roster'
import { useVisit } from '../common/use-visit'
import { wholeNumber } from '../protocol/group-config'
import { rankOf } from '../protocol/users'
import { createRoomService } from './room-service'
import { createRoomStore } from './room-store'
import { useDirecting } from './use-directing'
import { useRecording } from './use-recording'

const log = createLogger('Room')

export type OpenClass = ReturnType<typeof putTogether>
const key: InjectionKey<OpenClass> = Symbol('open class')

/** For the page: its open class, which lives as long as it does. */
export function provideRoom() {
  const room = putTogether()
  provide(key, room)
  return room
}

/** For the page's components. */
export const useRoom = () => inject(key)!

function putTogether() {
  const coursewareId = wholeNumber(usePage().query.courseware_id)
  const visit = useVisit()
  const im = createIMService(visit)
  const trtc = useTRTCService(visit)
  const { devices } = trtc
  const roster = useRoster(visit, im, trtc)
  const chat = useRoomChat(visit, im)
  const store = createRoomStore(roster)
  const countDown = useRoomCountDown(visit, () => store.showStartButton)
  const recording = useRecording(visit, trtc.engine, store)
  const parts = { visit, im, trtc, roster, chat, countDown, store, recording }
  const roomService = createRoomService({ ...parts, coursewareId })
  const isInitialized = ref(false)

  async function initRoom() {
    const pass = await visit.admission()
    if (!pass) return
    await roomService.initRoom(pass)
    isInitialized.value = true
  }

  function showExitConfirm() {
    if (visit.isOver) visit.leave()
    else store.showExitModal = true
  }

  trtc.showVideosOf(() => [
    roster.coach,
    store.showOtherUser ? roster.otherData : undefined,
    ...store.gridUserIds.map(roster.find),
  ])
  onShow(devices.resumeVideo)
  onBackPress(({ from }) => {
    if (from !== 'system') return false
    showExitConfirm()
    return true
  })
  initRoom().catch(log.error)

  return {
    visit,
    roomStore: store,
    roster,
    devices,
    chat,
    countDown,
    recording,
    isInitialized,
    ...useDirecting({ ...parts, roomService }),
    showExitConfirm,
    toggleAudio: () => devices.switchAudio(store.isForbidden('muteAudio')),
    toggleVideo: () => devices.switchVideo(store.isForbidden('muteVideo')),
    refreshList: () => roster.sortBy((user) => (user.isOwn ? 10 : rankOf(user))),
  }
}
