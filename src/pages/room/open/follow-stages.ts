/*
 * Applies the coach's commands about mode, page, video and show to the store. Starts, ends and
 * mutes of the class fall through without effect here, and the handler doesn't check the sender,
 * so the caller must pass on the coach's commands alone.
 */
import type { Roster } from '../common/use-roster'
import { roomStateCmd, type RoomCommand, type VideoStateChange } from '../protocol/commands'
import { modeOf, positionOf, wholeNumber } from '../protocol/group-config'
import type { RoomStore } from './room-store'

/** What an open class does at the commands that only its coach gives. */
export function followStages(store: RoomStore, roster: Roster) {
  function onVideo(change: VideoStateChange) {
    // Meant for one other phone: the own video goes on untouched.
    if (change.userId && change.userId !== roster.currentData.userID) return
    if ('slideShowIndex' in change) store.updateSlideShowIndex(wholeNumber(change.slideShowIndex))
    store.videoCurrentTime = Number(change.currentTime) || 0
    store.coursewareVideoState = change.state
    // Grows with each message taken, so a message that repeats the last state and time can still
    // be noticed.
    store.videoMessages++
  }

  return ({ command, message }: RoomCommand) => {
    switch (command) {
      case roomStateCmd.METTING_STATE_CHANGE:
        if (typeof message === 'string') return store.updateRoomMode(modeOf(message.trim()))
        return store.updateRoomMode(modeOf(message.mode.trim()), positionOf(message.userPosition))
      case roomStateCmd.SLIDE_SHOW_ON_NEXT:
      case roomStateCmd.SLIDE_SHOW_ON_PREVIOUS:
        return store.updateSlideShowIndex(wholeNumber(message))
      case roomStateCmd.VIDEO_STATE_CHANGE:
        return onVideo(message)
      case roomStateCmd.SHOW_OTHER_USER:
        // Somebody the roster doesn't hold can't be shown, and the stages stay as they are.
        if (roster.find(message.userId)) store.startShow(message.userId)
        return
      case roomStateCmd.EXIT_OTHER_USER_SHOW:
        return store.endShow()
    }
  }
}
