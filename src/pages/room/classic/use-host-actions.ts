/*
 * Starts or ends a small class and sets its mutes for everybody in it. Each action makes sure of
 * the state first, then hands `post` a change, and only the accepted callback alters the state on
 * this page and tells the group. A refusal therefore leaves both as they were.
 */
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

  /** Also heals a state that can't be read. */
  async function setStatus(status: 0 | 1) {
    // The answer isn't checked, unlike in `setAllMute`: an unknown state doesn't stop a start or
    // an end, only the end of the visit does.
    await room.makeSureOfState()
    if (visit.isOver) return
    await post({
      change: { status },
      onAccepted() {
        void im.sendCustomMessage(commandOfStatus(status))
        room.setStatus(status)
      },
      onRefused: status ? tellStartFailed : undefined,
    })
  }

  function confirmRoomStart() {
    // Closed before the post, so a refused start doesn't bring the tip back.
    countDown.startTipPopup = false
    return setStatus(1)
  }

  async function setAllMute(mute: Mute, isOn: boolean) {
    if (!(await room.makeSureOfState())) return
    await post({
      change: { [mute]: isOn },
      async onAccepted() {
        roomState[mute] = isOn
        if (await announceMute(im, mute, isOn)) void room.readRoomState()
      },
      onRefused: tellWords,
    })
  }

  return {
    confirmRoomStart,
    startRoom: () => once(async () => (await askToStart(visit)) && confirmRoomStart()),
    confirmCourseFee: () => once(async () => (await askToEnd(visit)) && setStatus(0)),
    setAllMute,
  }
}
