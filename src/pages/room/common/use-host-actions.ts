import { cloudRoomApi } from '@/api/CloudRoomApi'
import type { GroupConfig, RoomState } from '@/api/records/rooms'
import { isRefusal } from '@/client/errors'
import { noteFailure, tellRefusal } from '@/hooks/asking/failures'
import { useBusy } from '@/hooks/asking/use-busy'
import { toast } from '@/shell'
import { useAppStore } from '@/store'
import { createQueue } from '@/utils/queue'
import { commandOfMute, commandOfStatus, type Mute } from '../protocol/commands'
import { askToEnd, askToStart } from './class-questions'
import type { RoomParts } from './use-room-parts'
import type { ClassState } from './use-room-state'

/** What the two kinds of class do differently. */
interface Kind {
  /** All that the server keeps of the class. */
  wholeState(): GroupConfig
  /** The switch of a mute moves before the server has answered, and back when it refuses. */
  movesAtOnce?: boolean
  /** A mute was set or lifted, and the others have been told. */
  onMuted?(): void
  /** The class can't be ended. Left out, the page adds nothing to what the app says of any failed call. */
  onEndFailed?(error: Error): void
}

/** What a host does to the whole class. The others are told only of what the server has accepted. */
export function useHostActions(parts: RoomParts, state: ClassState, kind: Kind) {
  const { visit, im, countDown, roomState } = parts
  const inTurn = createQueue()
  const [, once] = useBusy()
  const store = useAppStore()
  /** Each switch takes a tap again once the server has answered the last. */
  const onceOf = { muteAudio: useBusy()[1], muteVideo: useBusy()[1] }

  /**
   * False when the server refuses. It takes a state only as a whole: each post waits for the one before it, so that
   * it holds that one's change too.
   */
  const postState = (change: Partial<RoomState> = {}, onFailed?: (error: Error) => void) =>
    inTurn(async () => {
      try {
        await cloudRoomApi.setRoomState({ room_id: visit.roomId, ...kind.wholeState(), ...change })
      } catch (error) {
        // A coach whose session has just ended needs the login, not words about the class.
        if (onFailed && store.isLogin) {
          noteFailure(error)
          onFailed(error as Error)
        } else tellRefusal(error)
        return false
      }
      Object.assign(roomState, change)
      return true
    })

  /** A broken state is written anew. One that never came may be that of a running class, which this would wipe. */
  async function setStatus(status: 0 | 1) {
    await state.makeSureOfState()
    if (!state.hasAnswered() || visit.isOver) return
    if (!(await postState({ status }, status ? tellStartFailed : kind.onEndFailed))) return
    void im.sendCustomMessage(commandOfStatus(status))
    countDown.startCountDown(status)
  }

  /** Only once the state is known: the post would end a class that is taken for one that hasn't begun. */
  async function setAllMute(mute: Mute, isOn: boolean) {
    if (!(await state.makeSureOfState())) return
    const before = roomState[mute]
    if (kind.movesAtOnce) roomState[mute] = isOn
    const isAccepted = await postState({ [mute]: isOn }, (error) => {
      // After a lost answer the mute may hold, and the next post would lift it.
      if (kind.movesAtOnce && isRefusal(error)) roomState[mute] = before
      tellWords(error)
    })
    if (isAccepted) void announceMute(mute, isOn)
  }

  /** What the server keeps silences nobody. The members' phones wait for this command. */
  async function announceMute(mute: Mute, isOn: boolean) {
    if (!(await im.sendCustomMessage(commandOfMute(mute, isOn)))) return toast('学员可能未收到，请重新设置')
    toast('设置成功')
    kind.onMuted?.()
  }

  function confirmRoomStart() {
    countDown.startTipPopup = false
    return setStatus(1)
  }

  return {
    postState,
    confirmRoomStart,
    startRoom: () => once(async () => (await askToStart(visit)) && confirmRoomStart()),
    confirmCourseFee: () => once(async () => (await askToEnd(visit)) && setStatus(0)),
    setAllMute: (mute: Mute, isOn: boolean) => onceOf[mute](() => setAllMute(mute, isOn)),
  }
}

const tellStartFailed = ({ message }: Error) => toast(`开始直播异常${message}`)
export const tellWords = ({ message }: Error) => void (message && toast(message))
