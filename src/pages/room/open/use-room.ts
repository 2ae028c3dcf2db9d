/*
 * Puts an open class together for its page and hands it to the page's components through Vue's
 * provide and inject. The shared parts come first, then the store built on them, then recording,
 * room state, service and directing, which all work on that one store. Entering the room begins at
 * once but isn't awaited, so the page has its room object before the room is ready.
 */
import { inject, provide, ref, watch, type InjectionKey } from 'vue'
import { liveRole } from '@/api/records/rooms'
import { onBackPress, onShow, toast } from '@/shell'
import { createLogger } from '@/utils/log'
import { useRoomParts } from '../common/use-room-parts'
import { useRoomState } from '../common/use-room-state'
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
  // Has to be called during the page's setup, as provide and watch bind to the component being set
  // up.
  const room = putTogether()
  provide(key, room)
  return room
}

/** For the page's components. */
export const useRoom = () => inject(key)!

function putTogether() {
  const parts = useRoomParts(({ isCoach }) => isCoach)
  const { visit, trtc, devices, roster, chat, countDown, roomState } = parts
  const store = createRoomStore(parts)
  const recording = useRecording(visit, trtc.engine, store)

  const state = useRoomState(parts, {
    // While the role is still empty, before the members have been read, both answers are false.
    isSilenced: () => store.userRole === liveRole.MEMBER || store.userRole === liveRole.VISIT,
    staysSilenced: () => store.userRole === liveRole.MEMBER,
    // The stages are read once; from then on the coach's commands are ahead of what the server keeps.
    onRead(config, isFirst) {
      Object.assign(roomState, config.roomState)
      if (isFirst) store.setRoomCoursewareState(config.mettingState)
    },
    onUnread(error) {
      log.warn(error)
      toast(`获取房间失败${visit.roomId}"get room state config${visit.roomId}"`)
      // No newer status could be read, so the countdown goes by the one at hand.
      countDown.startCountDown(roomState.status)
    },
  })
  const roomService = createRoomService(parts, state, store, recording)
  const isInitialized = ref(false)

  async function initRoom() {
    const pass = await visit.admission()
    if (!pass) return
    await roomService.initRoom(pass)
    // Also reached when the first attempt has failed and another is on offer. Without a pass it
    // stays false.
    isInitialized.value = true
  }

  function showExitConfirm() {
    if (visit.isOver) visit.leave()
    else store.showExitModal = true
  }

  // A function, because the shown member and the tiles in sight change during the class. The
  // middle entry is undefined while nobody is on show.
  trtc.showVideosOf(() => [
    roster.coach,
    store.showOtherUser ? roster.otherData : undefined,
    ...store.gridUserIds.map(roster.find),
  ])
  // Once the class has begun, its coach needs no tip to begin it, even if they end it early.
  watch(() => roomState.status, countDown.spendTip)
  onShow(devices.resumeVideo)
  onBackPress(({ from }) => {
    // Only the system's own back is turned into the question; any other is left alone.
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
    ...useDirecting(parts, state, store),
    showExitConfirm,
    toggleAudio: state.switchAudio,
    toggleVideo: state.switchVideo,
    refreshList: () => roster.sortBy((user) => (user.isOwn ? 10 : rankOf(user))),
  }
}
