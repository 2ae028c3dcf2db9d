import { useBusy } from '@/hooks/asking/use-busy'
import { toast } from '@/shell'
import { askToEnd, askToStart } from '../common/class-questions'
import { tellStartFailed, tellWords, useStatePosts } from '../common/use-state-posts'
import { muteCommands, roomStateCmd, type Mute } from '../protocol/commands'
import type { ClassicRoom } from './use-classic-room'

/** What a coach or a manager does to the whole class. The others are told only of what the server has accepted. */
export function useHostActions(room: ClassicRoom) {
  const { visit, im, roomState, countDown } = room
  const post = useStatePosts(visit, () => roomState)
  const [, once] = useBusy()

  async function postRoomState(what: Parameters<typeof post>[0]) {
    if (await room.makeSureOfState()) await post(what)
  }

  function confirmRoomStart() {
    countDown.startTipPopup = false
    return postRoomState({
      change: { status: 1 },
      onAccepted() {
        im.sendCustomMessage({ command: roomStateCmd.LIVE_START, message: 'true' })
        room.setStatus(1)
      },
      onRefused: tellStartFailed,
    })
  }

  const stopLive = () =>
    postRoomState({
      change: { status: 0 },
      onAccepted() {
        im.sendCustomMessage({ command: roomStateCmd.LIVE_END, message: 'true' })
        room.setStatus(0)
      },
    })

  const setAllMute = (mute: Mute, isOn: boolean) =>
    postRoomState({
      change: { [mute]: isOn },
      onAccepted() {
        roomState[mute] = isOn
        im.sendCustomMessage({ command: muteCommands[mute], message: `${isOn}` })
        void room.readRoomState()
        toast('设置成功')
      },
      onRefused: tellWords,
    })

  return {
    confirmRoomStart,
    startRoom: () => once(async () => (await askToStart(visit)) && confirmRoomStart()),
    confirmCourseFee: () => once(async () => (await askToEnd(visit)) && stopLive()),
    setAllMute,
  }
}
