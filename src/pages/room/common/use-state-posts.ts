import { cloudRoomApi } from '@/api/CloudRoomApi'
import type { GroupConfig, RoomState } from '@/api/records/rooms'
import { noteFailure } from '@/hooks/asking/failures'
import { dialog, toast } from '@/shell'
import { createQueue } from '@/utils/queue'
import { commandOfMute, type Mute } from '../protocol/commands'
import type { IMService } from './im-service'
import type { Visit } from './use-visit'

interface Post {
  change: Partial<GroupConfig>
  onAccepted?(): void
  /** With the server's words, which may be none. */
  onRefused?(message: string): void
}

/**
 * The server takes a room's state only as a whole. So each post waits for the one before it, whose change it has to
 * carry too; and none may go before the state has been read, or it would end the class.
 */
export function useStatePosts(visit: Visit, wholeState: () => GroupConfig) {
  const inTurn = createQueue()

  return ({ change, onAccepted, onRefused }: Post) =>
    inTurn(async () => {
      try {
        await cloudRoomApi.setRoomState({ room_id: visit.roomId, ...wholeState(), ...change })
      } catch (error) {
        noteFailure(error)
        return onRefused?.((error as Error).message ?? '')
      }
      onAccepted?.()
    })
}

const lostMute = { content: '网络不稳定，其他人可能未收到，是否重试？', confirm: '重试', cancel: '取消' }

interface MutedRoom {
  visit: Visit
  im: IMService
  roomState: RoomState
}

/**
 * Of a mute that the server has accepted: the members' phones obey the command alone. One that may be lost can be
 * given again, since a tap on its switch would lift the mute instead. False when it may not have gone out.
 */
export async function announceMute({ visit, im, roomState }: MutedRoom, mute: Mute, isOn: boolean) {
  while (!(await im.sendCustomMessage(commandOfMute(mute, isOn), true))) {
    const isStale = visit.isOver || roomState[mute] !== isOn
    if (isStale || !(await dialog(lostMute)) || visit.isOver) return false
  }
  toast('设置成功')
  return true
}

export const tellWords = (message: string) => void (message && toast(message))
export const tellStartFailed = (message: string) => toast(`开始直播异常${message}`)
