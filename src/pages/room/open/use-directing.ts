/*
 * Lets hosts run an open class and its coach arrange the two stages. A stage action first makes
 * sure that the room's state is known, then changes the store on this phone, then tells the group
 * and posts the state to the server. Playing and pausing the video takes a shorter way, with a
 * message to the group but no post.
 */
import type { GroupConfig } from '@/api/records/rooms'
import { toast } from '@/shell'
import { tellWords, useHostActions } from '../common/use-host-actions'
import type { RoomParts } from '../common/use-room-parts'
import type { ClassState } from '../common/use-room-state'
import { roomStateCmd, type RoomCommand } from '../protocol/commands'
import type { RoomUser } from '../protocol/users'
import type { RoomStore } from './room-store'

/** What hosts do to an open class, and its coach to the stages. */
export function useDirecting(parts: RoomParts, state: ClassState, store: RoomStore) {
  const { im, roster, roomState } = parts
  const { postState, ...hostActions } = useHostActions(parts, state, {
    wholeState,
    movesAtOnce: true,
    onEndFailed: tellWords,
  })

  function wholeState(): GroupConfig {
    const { slideShowIndex: slideIndex, roomMode, showOtherUser: showUser, userPosition } = store
    // After a show has ended the roster still holds the last otherId, so it is sent only while a
    // member is on show.
    const shown = showUser ? { showUserId: roster.otherId } : {}
    return { ...roomState, slideIndex, roomMode, showUser, userPosition, ...shown }
  }

  /** Nothing is changed in a room whose state isn't known. */
  const knowingState =
    <Given extends unknown[]>(change: (...given: Given) => unknown) =>
    async (...given: Given) => {
      if (await state.makeSureOfState()) await change(...given)
    }

  /** The stages don't wait for the server, which keeps them only for those who come later. */
  function announce(command: RoomCommand) {
    // Callers change the store first, because wholeState reads the stages from there.
    void im.sendCustomMessage(command)
    void postState()
  }

  function toggleRoomMode() {
    const mode = store.roomMode === 'live' ? 'slide' : 'live'
    // With a member on show, going from "large" to "small" gives the coach the large stage.
    // Without one, the mode alone moves the courseware and the position stays.
    const swapped = store.userPosition === 'large' ? 'small' : 'large'
    const userPosition = store.showOtherUser ? swapped : store.userPosition
    store.updateRoomMode(mode, userPosition)
    announce({ command: roomStateCmd.METTING_STATE_CHANGE, message: { mode, userPosition } })
  }

  function turnPage(by: 1 | -1) {
    const index = store.slideShowIndex + by
    store.rewindVideo()
    // With 5 pages, next on index 4 gives 5 and is refused. Going back isn't held against the
    // length; from index 0 it gives -1 and meets the check below.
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
    ...hostActions,
    toggleRoomMode: knowingState(toggleRoomMode),
    handleSlideShowOnNext: knowingState(() => turnPage(1)),
    handleSlideShowOnPrevious: knowingState(() => turnPage(-1)),
    showOtherUserVideo: knowingState(showOtherUserVideo),
    exitUserShow: knowingState(exitUserShow),
    /** Plays or pauses the courseware's video for everybody. */
    handleVideoStateChange(state: 'play' | 'pause') {
      const message = { state, currentTime: store.videoCurrentTime }
      // Sent before the store changes. From a pause at 12 s, "play" goes out with 12, and the
      // coach's own player, which watches the store, seeks there and starts 200 ms later.
      void im.sendCustomMessage({ command: roomStateCmd.VIDEO_STATE_CHANGE, message })
      store.coursewareVideoState = state
    },
  }
}
