import { reactive, ref } from 'vue'
import type { RoomState } from '@/api/records/rooms'
import { toast, usePage } from '@/shell'
import type { IMService } from '../common/im-service'
import type { RoomCountDown } from '../common/use-room-count-down'
import type { Visit } from '../common/use-visit'
import { readGroupConfig } from '../protocol/group-config'

const mostRetries = 4
const retryAfter = 2000

/**
 * The state of a classic room, as its chat group keeps it. `isPatient`, for members: the first read is tried again
 * by itself, and a failure is told without its details.
 */
export function useClassicState(visit: Visit, im: IMService, countDown: RoomCountDown, isPatient: boolean) {
  const page = usePage()
  const roomState = reactive<RoomState>({ muteAudio: false, muteVideo: false, status: 0 })
  /** The group has answered, whatever it said. */
  let roomStateLoaded = false
  let roomStateRetries = 0
  const isStateKnown = ref(false)

  async function readRoomState() {
    if (visit.isOver) return
    try {
      const { groupCustomField } = await im.getGroupProfile()
      roomStateLoaded = true
      const { muteAudio, muteVideo, status } = readGroupConfig(groupCustomField).roomState
      // The answer may be older than a command that has just come: only commands and tips lift a mute.
      roomState.muteAudio ||= muteAudio
      roomState.muteVideo ||= muteVideo
      isStateKnown.value = true
      setStatus(status)
    } catch (error) {
      if (visit.isOver) return
      toast(`获取房间失败${visit.roomId}${isPatient ? '' : JSON.stringify(error)}`)
      if (isPatient && !roomStateLoaded && roomStateRetries++ < mostRetries)
        page.after(retryAfter, readRoomState)
    }
  }

  function setStatus(status: number) {
    roomState.status = status
    countDown.startCountDown(status)
  }

  return {
    roomState,
    /** From the first time that it was read. */
    isStateKnown,
    readRoomState,
    setStatus,
    /** Reads the state if it has never been read. False when it still isn't known. */
    async makeSureOfState() {
      if (!isStateKnown.value) await readRoomState()
      return isStateKnown.value && !visit.isOver
    },
  }
}
