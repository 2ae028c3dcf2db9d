import { useBusy } from '@/hooks/asking/use-busy'
import { askToEnd, askToStart } from '../common/class-questions'
import { announceMute, tellStartFailed, tellWords, useStatePosts } from '../common/use-state-posts'
import { commandOfStatus, type Mute } from '../protocol/commands'
import type { ClassicRoom } from './use-classic-room'

/** What a coach or a manager does to the whole class. The others are told only of what the server has accepted. */
export function useHostActions(room: ClassicRoom) {
  const { visit, im, roomState, countDown } = room
  const post = useStatePosts(visit, () => roomState)
  const [, once] = useBusy()

  async function postRoomState(what: Parameters<typeof post>[0]) {
    if (await room.makeSureOfState()) await post(what)
  }

  const setStatus = (status: 0 | 1) =>
    postRoomState({
      change: { status },
      onAccepted() {
        void im.sendCustomMessage(commandOfStatus(status))
        room.setStatus(status)
      },
      onRefused: status ? tellStartFailed : undefined,
    })

  function confirmRoomStart() {
    countDown.startTipPopup = false
    return setStatus(1)
  }

  const setAllMute = (mute: Mute, isOn: boolean) =>
    postRoomState({
      change: { [mute]: isOn },
      async onAccepted() {
        roomState[mute] = isOn
        if (await announceMute(room, mute, isOn)) void room.readRoomState()
      },
      onRefused: tellWords,
    })

  return {
    confirmRoomStart,
    startRoom: () => once(async () => (await askToStart(visit)) && confirmRoomStart()),
    confirmCourseFee: () => once(async () => (await askToEnd(visit)) && setStatus(0)),
    setAllMute,
  }
}
