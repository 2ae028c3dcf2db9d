import { cloudRoomApi } from '@/api/CloudRoomApi'
import type { RoomCourseInfo, RoomEnterResult, RoomOptions } from '@/api/records/rooms'
import type { Id } from '@/api/types'
import { tim_sdk_ready } from '@/platform/chat/im'
import type { ServiceError } from '@/platform/service'
import { explain, pages, push, storage, toast, withLoading, type Page } from '@/shell'
import { useAppStore } from '@/store'
import { useIm } from '@/ums'
import { knownId } from '@/utils/ids'
import { createLogger } from '@/utils/log'
import { viewerId } from '@/utils/member'
import { formatTime } from '@/utils/time'
import { wait } from '@/utils/wait'
import { tellRefusal } from './asking/failures'
import { useBusy } from './asking/use-busy'

interface RoomEntry {
  /** The class's room; a class without one can't be entered. */
  room: Id | null | undefined
  /** The room's page: the coach's, the member's, the manager's, or the one of an open class, which all share. */
  route: `/pages/room/${'index' | 'user' | 'manager' | 'open-class'}`
  /** What the page wants to know besides the room's id. */
  query?: Record<string, unknown> | ((answer: RoomEnterResult) => Record<string, unknown>)
  courseInfo: RoomCourseInfo
  /** Settings of the room, made of those that the server gives. */
  options?: (given: RoomOptions | undefined) => RoomOptions
  /** Others in the class see the member's present name and picture. */
  refreshProfile?: boolean
  /** So many ms are left to the server after its answer, to get the room ready. */
  wait?: number
  /** What the member reads meanwhile. */
  loading?: string
}

/** A name in one room and the signature for it. It lets its holder speak as the member, so it is never stored. */
export interface RoomPass {
  roomId: number
  userId: string
  userSig: string
}

const log = createLogger('Room')

const [, once] = useBusy()
/** On its way from the entry to the room's page. */
let handedOver: RoomPass | undefined

/** Opens a live class, once the server has let the member in and chat knows them by their name in the room. */
export const enterRoom = (entry: RoomEntry) => once(() => enter(entry))

async function enter(entry: RoomEntry) {
  const { room: room_id, route, query } = entry
  if (!room_id || !knownId(room_id)) return toast('获取课堂信息失败')

  if (entry.refreshProfile && tim_sdk_ready.value) refreshProfile()
  try {
    const answer = await withLoading(entry.loading ?? '', () => getAdmitted(room_id, entry))
    if (!answer) return
    await push(route, { room_id, ...(typeof query === 'function' ? query(answer) : query) })
    pages().at(-1)?.onGone(returnToOwnChat)
  } catch (error) {
    returnToOwnChat()
    throw error
  }
}

/** Leaves all that the room's page needs. Nothing when the member is kept out, or has gone back or out meanwhile. */
async function getAdmitted(room_id: Id, entry: RoomEntry) {
  const from = pages().at(-1)
  const store = useAppStore()
  const { isLogin } = store
  const hasLeft = () => pages().at(-1) !== from || store.isLogin !== isLogin

  const answer = await askEntry(room_id, entry.wait).catch(tellRefusal)
  if (!answer?.user_id || hasLeft()) return

  const { user_id, user_sig, room_options } = answer
  storage.set('user_id', user_id)
  storage.set('courseInfo', entry.courseInfo)
  if (entry.options) storage.set('room_options', entry.options(room_options ?? undefined))

  if (!(await joinChat({ user_id, user_sig }, hasLeft))) return void returnToOwnChat()
  handedOver = { roomId: Number(room_id), userId: user_id, userSig: user_sig }
  return answer
}

/**
 * For the room's page: the pass that its entry left. A page that was reloaded has none, and asks the server again.
 * Nothing when the member may not enter, or has left meanwhile.
 */
export async function passFor(page: Page, roomId: number): Promise<RoomPass | undefined> {
  if (handedOver?.roomId === roomId) return handedOver

  const { user_id, user_sig } = await askEntry(roomId)
  if (!user_id || !page.alive) return
  storage.set('user_id', user_id)
  page.onGone(returnToOwnChat)
  if (await joinChat({ user_id, user_sig }, () => !page.alive))
    return { roomId, userId: user_id, userSig: user_sig }
}

/** A class needs its chat. False when that doesn't let the member in, who reads why, or when they have left. */
async function joinChat(who: { user_id: string; user_sig: string }, hasLeft: () => boolean) {
  try {
    await useIm().loginToRoom(who)
    return !hasLeft()
  } catch (error) {
    log.warn(error)
    if (!hasLeft()) void explain(`无法进入课堂：${(error as ServiceError).message || '聊天登录失败'}`)
    return false
  }
}

/** Tells chat the member's present name and picture. The class goes on without. */
export function refreshProfile() {
  useIm()
    .updateMyProfile(useAppStore().userInfo)
    .catch(() => undefined)
}

async function askEntry(room_id: Id, ms = 0) {
  const answer = await cloudRoomApi.cloudRoomEnter({ room_id, im: true })
  if (ms) await wait(ms)
  return answer
}

/** The name in the room need not be the member's own. */
function returnToOwnChat() {
  handedOver = undefined
  const im = useIm()
  im.leaveRoom()
  const userId = viewerId(useAppStore().userInfo)
  if (userId) im.loginIm({ userId })
}

interface OpenClass {
  classroom_id: Id | null | undefined
  course_name?: string | null
  coach_name?: string | null
  /** Dates with their times. */
  start?: string | null
  end?: string | null
}

/** The class of an activity, which is no class of the timetable, in the form that a room reads. */
export const openClassInfo = ({ start, end, ...names }: OpenClass) => ({
  ...names,
  created_at: start,
  start_at: start,
  end_at: end,
  date: formatTime(start),
  start_time: formatTime(start, 'HH:mm'),
  end_time: formatTime(end, 'HH:mm'),
})
