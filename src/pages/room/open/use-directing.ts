import type { GroupConfig } from '@/api/records/rooms'
import { useBusy } from '@/hooks/asking/use-busy'
import { toast } from '@/shell'
import { askToEnd, askToStart } from '../common/class-questions'
import type { IMService } from '../common/im-service'
import type { RoomCountDown } from '../common/use-room-count-down'
import type { Roster } from '../common/use-roster'
import { announceMute, tellStartFailed, tellWords, useStatePosts } from '../common/use-state-posts'
import type { Visit } from '../common/use-visit'
import { commandOfStatus, roomStateCmd, type Mute, type RoomCommand } from '../protocol/commands'
import type { RoomUser } from '../protocol/users'
import type { RoomService } from './room-service'
import type { RoomStore } from './room-store'

interface Parts {
  visit: Visit
  im: IMService
  roster: Roster
  countDown: RoomCountDown
  store: RoomStore
  roomService: RoomService
}

/** What coach, assistant and manager do to a whole open class. */
export function useDirecting({ visit, im, roster, countDown, store, roomService }: Parts) {
  const { roomState } = store
  const setRoomState = useStatePosts(visit, wholeState)
  const [, once] = useBusy()
  const mutesUnderWay = new Set<Mute>()

  function wholeState(): GroupConfig {
    const { slideShowIndex: slideIndex, roomMode, showOtherUser: showUser, userPosition } = store
    const shown = showUser ? { showUserId: roster.otherId } : {}
    return { ...roomState, slideIndex, roomMode, showUser, userPosition, ...shown }
  }

  /** Nothing is changed in a room whose state isn't known. */
  const knowingState =
    <Given extends unknown[]>(change: (...given: Given) => unknown) =>
    async (...given: Given) => {
      if (await roomService.makeSureOfState()) await change(...given)
    }

  /** Also heals a state that can't be read. */
  async function setStatus(status: 0 | 1) {
    await roomService.makeSureOfState()
    if (visit.isOver) return
    await setRoomState({
      change: { status },
      onAccepted() {
        void im.sendCustomMessage(commandOfStatus(status))
        roomState.status = status
        countDown.spendTip()
        countDown.startCountDown(status)
      },
      onRefused: status ? tellStartFailed : tellWords,
    })
  }

  /** The switch moves at once, and back when the server refuses. */
  async function setAllMute(mute: Mute, isOn: boolean) {
    if (mutesUnderWay.has(mute)) return
    mutesUnderWay.add(mute)
    const before = roomState[mute]
    roomState[mute] = isOn
    await setRoomState({
      change: { [mute]: isOn },
      onAccepted() {
        roomState[mute] = isOn
        void announceMute(im, mute, isOn)
      },
      onRefused(message) {
        roomState[mute] = before
        tellWords(message)
      },
    })
    mutesUnderWay.delete(mute)
  }

  /** The stages don't wait for the server, which keeps them only for those who come later. */
  function announce(command: RoomCommand) {
    void im.sendCustomMessage(command)
    void setRoomState({ change: {} })
  }

  function toggleRoomMode() {
    const mode = store.roomMode === 'live' ? 'slide' : 'live'
    const swapped = store.userPosition === 'large' ? 'small' : 'large'
    const userPosition = store.showOtherUser ? swapped : store.userPosition
    store.updateRoomMode(mode, userPosition)
    announce({ command: roomStateCmd.METTING_STATE_CHANGE, message: { mode, userPosition } })
  }

  function turnPage(by: 1 | -1) {
    const index = store.slideShowIndex + by
    store.rewindVideo()
    if (by > 0 && index >= store.coursewareList.length) return toast('已经是最后一页')
    if (index < 0) return toast('已经是第一页')
    store.updateSlideShowIndex(index)
    const command = by > 0 ? roomStateCmd.SLIDE_SHOW_ON_NEXT : roomStateCmd.SLIDE_SHOW_ON_PREVIOUS
    announce({ command, message: String(index) })
  }

  function showOtherUserVideo({ userID }: RoomUser) {
    store.startShow(userID)
    announce({ command: roomStateCmd.SHOW_OTHER_USER, message: { userId: userID } })
  }

  function exitUserShow() {
    store.endShow()
    announce({ command: roomStateCmd.EXIT_OTHER_USER_SHOW, message: '' })
  }

  return {
    startRoom: () => once(async () => (await askToStart(visit)) && setStatus(1)),
    confirmCourseFee: () => once(async () => (await askToEnd(visit)) && setStatus(0)),
    confirmRoomStart() {
      countDown.startTipPopup = false
      return setStatus(1)
    },
    setAllMute: knowingState(setAllMute),

    toggleRoomMode: knowingState(toggleRoomMode),
    handleSlideShowOnNext: knowingState(() => turnPage(1)),
    handleSlideShowOnPrevious: knowingState(() => turnPage(-1)),
    showOtherUserVideo: knowingState(showOtherUserVideo),
    exitUserShow: knowingState(exitUserShow),
    /** Plays or pauses the courseware's video for everybody. */
    handleVideoStateChange(state: 'play' | 'pause') {
      const message = { state, currentTime: store.videoCurrentTime }
      void im.sendCustomMessage({ command: roomStateCmd.VIDEO_STATE_CHANGE, message })
      store.coursewareVideoState = state
    },
  }
}
