import { cloudRoomApi } from '@/api/CloudRoomApi'
import type { GroupConfig } from '@/api/records/rooms'
import { noteFailure } from '@/hooks/asking/failures'
import { toast } from '@/shell'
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
 * carry too; and only a start or an end may go before the state has been read: any other would end the class.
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

/** Of a mute that the server has accepted. The members' phones obey the command alone: without it nothing is done. */
export async function announceMute(im: IMService, mute: Mute, isOn: boolean) {
  const isHeard = await im.sendCustomMessage(commandOfMute(mute, isOn))
  if (isHeard) toast('设置成功')
  return isHeard
}

export const tellWords = (message: string) => void (message && toast(message))
export const tellStartFailed = (message: string) => toast(`开始直播异常${message}`)
