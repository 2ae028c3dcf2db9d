import { cloudRoomApi } from '@/api/CloudRoomApi'
import type { Id } from '@/api/types'
import { tim_sdk_ready } from '@/platform/chat/im'
import { ServiceError } from '@/platform/service'
import { pages, push, storage, toast, withLoading } from '@/shell'
import { useAppStore } from '@/store'
import { useIm } from '@/ums'
import { knownId } from '@/utils/ids'
import { viewerId } from '@/utils/member'
import { tellRefusal } from './asking/failures'
import { useBusy } from './asking/use-busy'

interface RoomEntry {
  /** The class's room; a class without one can't be entered. */
  room: Id | null | undefined
  /** The room's page: each role has its own. */
  route: `/pages/room/${string}`
  /** What the page wants to know besides the room's id. */
  query?: object
  /** The class as the room shows it. */
  courseInfo: object
  /** Settings of the room, made of those that the server gives. */
  options?: (given: object | undefined) => object
  /** Others in the class see the member's present name and picture. */
  refreshProfile?: boolean
}

const [, once] = useBusy()

/** Opens a live class, once the server has let the member in and chat knows them by their name in the room. */
export const enterRoom = (entry: RoomEntry) => once(() => enter(entry))

async function enter({ room, route, query, courseInfo, options, refreshProfile }: RoomEntry) {
  const room_id = knownId(room)
  if (!room_id) return toast('获取课堂信息失败')

  const im = useIm()
  if (refreshProfile && tim_sdk_ready.value) {
    im.updateMyProfile(useAppStore().userInfo).catch(() => undefined)
  }
  const answer = await withLoading('', () => cloudRoomApi.cloudRoomEnter({ room_id, im: true })).catch(
    tellRefusal,
  )
  if (!answer?.user_id) return

  const { user_id, user_sig, room_options } = answer
  storage.set('user_id', user_id)
  storage.set('courseInfo', courseInfo)
  if (options) storage.set('room_options', options(room_options))
  try {
    await im.loginToRoom({ user_id, user_sig })
    await push(route, { room_id, ...query })
    pages().at(-1)?.onGone(returnToOwnChat)
  } catch (error) {
    returnToOwnChat()
    if (!(error instanceof ServiceError)) throw error
    toast(error.message)
  }
}

/** The name in the room need not be the member's own. */
function returnToOwnChat() {
  const userId = viewerId(useAppStore().userInfo)
  if (userId) useIm().loginIm({ userId })
}
