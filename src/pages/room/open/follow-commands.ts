/*
 * Turns each command heard from another phone into a change of the store, the roster or the own
 * devices. The returned handler picks the case by the command's name and reads the message in the
 * form that belongs to it. It sends nothing itself, and it doesn't look at who gave the command,
 * so the caller has to decide that first.
 */
import { liveRole } from '@/api/records/rooms'
import type { OwnDevices } from '../common/use-own-devices'
import type { Roster } from '../common/use-roster'
import { roomStateCmd, type Mute, type RoomCommand, type VideoStateChange } from '../protocol/commands'
import { modeOf, positionOf, wholeNumber } from '../protocol/group-config'
import type { RoomStore } from './room-store'

interface Room {
  store: RoomStore
  roster: Roster
  devices: OwnDevices
  loadRoomState(): Promise<void>
}

/** What an open class does at each command that another phone has given. */
export function followCommands({ store, roster, devices, loadRoomState }: Room) {
  /** Lifting a mute turns nobody's device back on. */
  function onMute(mute: Mute, isOn: boolean, stopOwn: () => void) {
    store.roomState[mute] = isOn
    if (!isOn) return
    roster.markMuted(mute)
    // Other roles, the coach among them, keep their devices running through a mute of the class.
    if (store.userRole === liveRole.MEMBER || store.userRole === liveRole.VISIT) stopOwn()
  }

  function onVideo(change: VideoStateChange) {
    // A message with a `userId` is meant for that one phone; without one it is for everybody.
    if (change.userId && change.userId !== roster.currentData.userID) return
    // Asks for the key, not the value, so that page 0 counts too.
    if ('slideShowIndex' in change) store.updateSlideShowIndex(wholeNumber(change.slideShowIndex))
    // A missing or unreadable time gives NaN, which becomes 0.
    store.videoCurrentTime = Number(change.currentTime) || 0
    store.coursewareVideoState = change.state
  }

  return ({ command, message }: RoomCommand) => {
    switch (command) {
      case roomStateCmd.LIVE_START:
      case roomStateCmd.LIVE_END:
        // The command only says that something changed; the state itself is read anew.
        return void loadRoomState()
      case roomStateCmd.ALL_AUDIO:
        return onMute('muteAudio', message === 'true', devices.stopAudio)
      case roomStateCmd.ALL_VIDEO:
        return onMute('muteVideo', message === 'true', devices.stopVideo)
      case roomStateCmd.METTING_STATE_CHANGE:
        // The message is either the bare mode or an object that also tells the shown user's place.
        if (typeof message === 'string') return store.updateRoomMode(modeOf(message.trim()))
        return store.updateRoomMode(modeOf(message.mode.trim()), positionOf(message.userPosition))
      case roomStateCmd.SLIDE_SHOW_ON_NEXT:
      case roomStateCmd.SLIDE_SHOW_ON_PREVIOUS:
        return store.updateSlideShowIndex(wholeNumber(message))
      case roomStateCmd.VIDEO_STATE_CHANGE:
        return onVideo(message)
      case roomStateCmd.SHOW_OTHER_USER:
        if (roster.find(message.userId)) store.startShow(message.userId)
        return
      case roomStateCmd.EXIT_OTHER_USER_SHOW:
        return store.endShow()
    }
  }
}
