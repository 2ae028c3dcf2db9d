/*
 * Notes which manager records a class and answers the routes that show, start and stop it. Each
 * route looks the room up first, so an unknown id is refused before anything else is checked.
 * Showing and starting depend on the role with which the member entered the room, while stopping
 * depends on the note alone.
 */
import type { RecordingState } from '../../src/api/CloudRoomApi.ts'
import { isHost, liveRole } from '../../src/api/records/rooms.ts'
import { refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import { rooms } from './rooms.ts'

/** Who records a class, one manager at a time. A stand-in: no picture passes this server, so it keeps no film. */
export function recording({ get, post, use }: Studio) {
  const { need, roleIn } = use(rooms)
  /** The member who records, by room. */
  const recorders = new Map<number, number>()

  get('cloudroom/room/recording-state', ({ member, query }): RecordingState => {
    const { id } = need(query.room_id)
    if (!isHost(roleIn(id, member.id))) refuse(400, 'NOT_A_HOST', '只有教练和管理员可以查看录屏')
    return { recording: recorders.has(id), self_recording: recorders.get(id) === member.id }
  })

  post<{ room_id: number }>('cloudroom/room/recording-start', ({ member, body }) => {
    const { id, options } = need(body.room_id)
    if (!options?.allow_recording || roleIn(id, member.id) !== liveRole.MANAGER) {
      refuse(400, 'RECORDING_START_FAILED', '录屏开启失败')
    }
    // With no recorder the asker stands in for one, so a first start passes, and so does a
    // repeated start by the same manager.
    if ((recorders.get(id) ?? member.id) !== member.id) refuse(400, 'RECORDING_EXIST', '其他用户正在录屏')
    recorders.set(id, member.id)
    return { success: true }
  })

  post<{ room_id: number }>('cloudroom/room/recording-stop', ({ member, body }) => {
    const { id } = need(body.room_id)
    // Covers both a class that nobody records and one that somebody else does.
    if (recorders.get(id) !== member.id) refuse(400, 'RECORDING_NOT_EXIST', '录屏已结束')
    recorders.delete(id)
    return { success: true }
  })
}
