import type { RoomInfo } from '../../src/api/CloudRoomApi.ts'
import type { CourseFee, LiveRole, RoomEnterResult, RoomOptions } from '../../src/api/records/rooms.ts'
import type { Member } from '../account/data/members.ts'
import { members } from '../account/members.ts'
import { Refusal, refuse } from '../answers.ts'
import { groups } from '../chat/groups.ts'
import type { Studio } from '../core.ts'
import { socket } from '../socket.ts'

const day = 24 * 3600_000

/** A class that is held in the app, as the area that plans it tells of it. */
export interface OfferedRoom {
  name: string
  /** Moments in ms. */
  start: number
  end: number
  hallId?: number
  options?: RoomOptions
  /** Nothing for somebody who has no place in the class, or a refusal in the area's own words. */
  roleOf(member: Member): LiveRole | undefined
  isTrial?(member: Member): boolean
  /** What the coach earns with it. */
  fee?(): CourseFee
}

export type Room = OfferedRoom & { id: number }

type Offer = (roomId: number) => OfferedRoom | undefined

/** The live rooms. Any area may hold its classes in one; a room and its chat group have the same id. */
export function rooms(studio: Studio) {
  const chat = studio.use(groups)
  const people = studio.use(members)
  const { sign } = studio.use(socket)
  const offers: Offer[] = []
  /** Those who were let in by name, by room and member. */
  const guests = new Map<string, LiveRole>()

  function find(roomId: unknown): Room | undefined {
    const id = Number(roomId)
    const offered = offers.map((offer) => offer(id)).find(Boolean)
    return offered && { ...offered, id }
  }

  const need = (roomId: unknown) => find(roomId) ?? refuse(400, 'ROOM_NOT_FOUND', '课堂不存在')

  /** A place in the class itself goes before an invitation to look in. */
  function roleFor(room: Room, member: Member): LiveRole | Refusal {
    const asGuest = guests.get(`${room.id}/${member.id}`)
    try {
      return room.roleOf(member) ?? asGuest ?? refuse(400, 'NOT_SIGNED_IN', '请先签到再进入课堂')
    } catch (error) {
      if (error instanceof Refusal) return asGuest ?? error
      throw error
    }
  }

  function join(room: Room, member: Member, role: LiveRole) {
    const groupID = String(room.id)
    // The app knows the group of a class by this word in its name.
    chat.open({ groupID, name: `云课堂${groupID}`, fields: { RoomName: room.name } })
    const fields = { UserType: role, ...(room.isTrial?.(member) && { ExperMember: '1' }) }
    chat.admit(groupID, String(member.id), { fields })
  }

  // The chat of a class is open also to those of it who never came into its room.
  chat.onStranger((groupID, userID) => {
    const room = find(groupID)
    const member = people.find(({ id }) => String(id) === userID)
    if (!room || !member) return
    const role = roleFor(room, member)
    if (!(role instanceof Refusal)) join(room, member, role)
  })

  studio.post<{ room_id: number }>('cloudroom/room/info', ({ body }): RoomInfo | null => {
    const room = find(body.room_id)
    // The chat of a class stays open until the day after it.
    return room ? { room_info: { im_group_expires: Math.floor((room.end + day) / 1000) } } : null
  })

  studio.post<{ room_id: number }>('cloudroom/room/enter', ({ member, token, body }): RoomEnterResult => {
    const room = need(body.room_id)
    const role = roleFor(room, member)
    if (role instanceof Refusal) throw role
    join(room, member, role)
    const { hallId, options } = room
    return { user_id: String(member.id), user_sig: sign(token), hall_id: hallId, room_options: options }
  })

  return {
    find,
    need,
    /** `offer` is asked about every room, and answers for those of its own area. */
    offer: (offer: Offer) => void offers.push(offer),
    /** Gives somebody a role that the class itself doesn't: a manager who looks in. */
    admit: (roomId: number, member: Member, role: LiveRole) =>
      void guests.set(`${roomId}/${member.id}`, role),
    /** The role in which somebody has entered; nothing when they haven't. */
    roleIn: (roomId: number, memberId: number) =>
      chat.find(String(roomId))?.members.get(String(memberId))?.fields.UserType,
  }
}
