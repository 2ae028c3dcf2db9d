/*
 * Lets a host set the state of a class, and keeps it both in a map for comparing and as JSON in
 * the fields of the chat group. A request is checked, its status worked out, the end planned if
 * the class has just gone live, and then the state is written.
 */
import { isHost, type GroupConfig } from '../../src/api/records/rooms.ts'
import { agenda } from '../agenda.ts'
import { refuse } from '../answers.ts'
import { groups } from '../chat/groups.ts'
import type { Studio } from '../core.ts'
import { rooms, type Room } from './rooms.ts'

const preparing = 0
const live = 1
const overtime = 4

/** How a class stands: preparing or live, who is silenced, what its stages show. Its chat group keeps and tells it. */
export function roomState(studio: Studio) {
  const { need, roleIn } = studio.use(rooms)
  const chat = studio.use(groups)
  const { at } = studio.use(agenda)
  const states = new Map<number, GroupConfig>()

  function write(room: Room, config: GroupConfig, by: number) {
    states.set(room.id, config)
    chat.setFields(String(room.id), { GroupConfig: JSON.stringify(config) }, String(by))
  }

  /** Whether a class that runs is over its time is the server's to say. */
  function statusOf(room: Room, posted: unknown) {
    // A missing or unreadable status counts as preparing. Any other number means a running class,
    // so a posted 4 still becomes 1 before the end.
    if (!Number(posted)) return preparing
    return studio.now() < room.end ? live : overtime
  }

  function runOverAtItsEnd(room: Room, by: number) {
    at(room.end, () => {
      // Read when the moment comes, so later changes to slides or muting are kept, and a class set
      // back to preparing stays so.
      const config = states.get(room.id)
      if (config?.status === live) write(room, { ...config, status: overtime }, by)
    })
  }

  studio.post<GroupConfig & { room_id: number }>('cloudroom/room/setroomstate', ({ member, body }) => {
    const room = need(body.room_id)
    if (!isHost(roleIn(room.id, member.id))) refuse(400, 'NOT_A_HOST', '只有教练和管理员可以设置课堂')

    const { muteAudio, muteVideo, slideIndex, roomMode, showUser, showUserId, userPosition } = body
    const status = statusOf(room, body.status)
    // Must run before write, which replaces the old status. Without the comparison every change
    // during a live class would plan its end again.
    if (status === live && states.get(room.id)?.status !== live) runOverAtItsEnd(room, member.id)
    const stages = { slideIndex, roomMode, showUser, showUserId, userPosition }
    write(room, { muteAudio: !!muteAudio, muteVideo: !!muteVideo, status, ...stages }, member.id)
    return { success: true }
  })
}
