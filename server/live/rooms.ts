import type { RoomInfo } from '../../src/api/CloudRoomApi.ts'
import type { CourseFee, LiveRole, RoomEnterResult, RoomOptions } from '../../src/api/records/rooms.ts'
import type { Member } from '../account/data/members.ts'
import { refuse } from '../answers.ts'
import type { Studio } from '../core.ts'

const day = 24 * 3600_000

/** A class that is held in the app, as the area that plans it tells of it. */
export interface OfferedRoom {
  name: string
  /** Moments in ms. */
  start: number
  end: number
  hallId?: number
  options?: RoomOptions
  /** Nothing for somebody who has no place in the class. */
  roleOf(member: Member): LiveRole | undefined
  isTrial?(member: Member): boolean
  /** What the coach earns with it. */
  fee?(): CourseFee
}

type Offer = (roomId: number) => OfferedRoom | undefined

/** The live rooms. Any area may hold its classes in one; a room and its chat group have the same id. */
export function rooms(studio: Studio) {
  const offers: Offer[] = []
  /** Those who were let in by name, by room and member. */
  const guests = new Map<string, LiveRole>()

  function find(roomId: unknown) {
    const id = Number(roomId)
    const offered = offers.map((offer) => offer(id)).find(Boolean)
    return offered && { ...offered, id }
  }

  studio.post<{ room_id: number }>('cloudroom/room/info', ({ body }): RoomInfo | null => {
    const room = find(body.room_id)
    // The chat of a class stays open until the day after it.
    return room ? { room_info: { im_group_expires: Math.floor((room.end + day) / 1000) } } : null
  })

  studio.post<{ room_id: number }>('cloudroom/room/enter', ({ member, token, body }): RoomEnterResult => {
    const room = find(body.room_id) ?? refuse(400, 'ROOM_NOT_FOUND', '课堂不存在')
    const role = guests.get(`${room.id}/${member.id}`) ?? room.roleOf(member)
    if (!role) refuse(400, 'NOT_SIGNED_IN', '请先签到再进入课堂')
    return { user_id: String(member.id), user_sig: token, hall_id: room.hallId, room_options: room.options }
  })

  return {
    /** `offer` is asked about every room, and answers for those of its own area. */
    offer: (offer: Offer) => void offers.push(offer),
    /** Gives somebody a role that the class itself doesn't: a manager who looks in. */
    admit: (roomId: number, member: Member, role: LiveRole) =>
      void guests.set(`${roomId}/${member.id}`, role),
  }
}
