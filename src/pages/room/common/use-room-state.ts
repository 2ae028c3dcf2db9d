import { ref } from 'vue'
import { roomStateCmd, type Mute, type RoomCommand } from '../protocol/commands'
import { readGroupConfig } from '../protocol/group-config'
import type { RoomParts } from './use-room-parts'

/** What the two kinds of class do differently. */
interface Kind {
  /** A mute of the class turns the own microphone or camera off … */
  isSilenced(): boolean
  /** … and it can't be turned on again before the mute is lifted. */
  staysSilenced(): boolean
  /** Takes over all that was read but the status. */
  onRead(config: ReturnType<typeof readGroupConfig>, isFirst: boolean): void
  /** `hasAnswered`: the chat group has told a state at least once, even if it made no sense. */
  onUnread(error: unknown, hasAnswered: boolean): void
}

export type ClassState = ReturnType<typeof useRoomState>

/** Reads how a class stands from its chat group, and does what its hosts tell every phone. */
export function useRoomState(parts: RoomParts, kind: Kind) {
  const { visit, im, devices, roster, countDown, roomState } = parts
  const isStateKnown = ref(false)
  let hasAnswered = false

  async function readRoomState() {
    if (visit.isOver) return
    try {
      const { groupCustomField } = await im.getGroupProfile()
      hasAnswered = true
      const config = readGroupConfig(groupCustomField)
      kind.onRead(config, !isStateKnown.value)
      if (!isStateKnown.value) devices.stopForbidden(isForbidden)
      isStateKnown.value = true
      roomState.status = config.roomState.status
      countDown.startCountDown(roomState.status)
    } catch (error) {
      if (!visit.isOver) kind.onUnread(error, hasAnswered)
    }
  }

  const isForbidden = (mute: Mute) => roomState[mute] && kind.staysSilenced()

  /** Lifting a mute turns nobody's device back on. */
  function onMute(mute: Mute, isOn: boolean, stopOwn: () => void) {
    roomState[mute] = isOn
    if (!isOn) return
    roster.markMuted(mute)
    if (kind.isSilenced()) stopOwn()
  }

  return {
    /** From the first time that it was read. */
    isStateKnown,
    hasAnswered: () => hasAnswered,
    readRoomState,
    /** Reads the state if it has never been read. False when it still isn't known. */
    async makeSureOfState() {
      if (!isStateKnown.value) await readRoomState()
      return isStateKnown.value && !visit.isOver
    },
    /** Takes the commands that every class knows. */
    obey({ command, message }: RoomCommand) {
      switch (command) {
        case roomStateCmd.LIVE_START:
        case roomStateCmd.LIVE_END:
          return void readRoomState()
        case roomStateCmd.ALL_AUDIO:
          return onMute('muteAudio', message === 'true', devices.stopAudio)
        case roomStateCmd.ALL_VIDEO:
          return onMute('muteVideo', message === 'true', devices.stopVideo)
      }
    },
    switchAudio: () => devices.switchAudio(isForbidden('muteAudio')),
    switchVideo: () => devices.switchVideo(isForbidden('muteVideo')),
  }
}
