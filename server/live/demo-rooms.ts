/*
 * Offers two rooms under fixed ids and adds a route that tells a member how to enter one of them.
 * The rooms and the route read the same held hour, so the times in the answer are those the room
 * goes by. The route also notes whether the caller wants to be a manager, and roleOf reads that
 * note on entry, so the route has to be called before the room is entered.
 */
import dayjs from 'dayjs'
import { liveRole, type RoomCourseInfo } from '../../src/api/records/rooms.ts'
import type { Member } from '../account/data/members.ts'
import { members } from '../account/members.ts'
import { groups } from '../chat/groups.ts'
import type { Studio } from '../core.ts'
import { serverTime } from '../formats.ts'
import { pictureOf } from '../media/library.ts'
import { demoRoomIds, type DemoRoom } from './data/demo-rooms.ts'
import { rooms, type OfferedRoom } from './rooms.ts'
import { feeOf } from './small-classes.ts'

const minute = 60_000

const names: Record<number, string> = {
  [demoRoomIds.small]: '线上流瑜伽体验课',
  [demoRoomIds.open]: '肩颈舒缓公开课',
}

/** What `enterRoom` needs to open a class of the demo. */
export interface DemoEntry {
  room: number
  isCoach: boolean
  courseInfo: RoomCourseInfo
}

/** Only for the demo: a small class and an open one that everybody may enter at any hour, taught by the demo's coach. */
export function demoRooms(studio: Studio) {
  const { now } = studio
  const { coach, fresh } = studio.use(members).demo
  const chat = studio.use(groups)
  /** Those who have asked to look in as managers. */
  const managers = new Set<Member>()
  // An end of 0 is long past, so the first call of times() plans a real hour.
  let held = { start: 0, end: 0 }

  /** An hour after the classes have ended, they are held again. */
  function times() {
    if (now() > held.end + 60 * minute) {
      // Rounds up to a five-minute mark that is ten to fifteen minutes ahead: at 10:02 this gives
      // 10:15, at 10:00 exactly 10:10.
      const start = Math.ceil(now() / (5 * minute) + 2) * 5 * minute
      held = { start, end: start + 60 * minute }
    }
    return held
  }

  function roleOf(member: Member) {
    // Comes first, so the coach stays the coach even after asking to look in as a manager.
    if (member === coach) return liveRole.COACH
    return managers.has(member) ? liveRole.MANAGER : liveRole.MEMBER
  }

  function fee(roomId: number) {
    const inside = [...(chat.find(String(roomId))?.members.values() ?? [])].map(({ fields }) => fields)
    // The coach and managers sit in the same chat group and must not count. Three members with one
    // on trial make 120 + 10 * 2, a fee of 140.00.
    const pupils = inside.filter(({ UserType }) => UserType === liveRole.MEMBER)
    return feeOf(pupils.length, pupils.filter(({ ExperMember }) => ExperMember).length, false)
  }

  studio.use(rooms).offer((roomId): OfferedRoom | undefined => {
    const name = names[roomId]
    if (!name) return
    return {
      name,
      ...times(),
      hallId: 4,
      options: { allow_recording: true },
      roleOf,
      isTrial: (member) => member === fresh,
      fee: () => fee(roomId),
    }
  })

  studio.post<{ room: DemoRoom; asManager: boolean }>('demo/live-class', ({ member, body }): DemoEntry => {
    // The last request counts: asking again without asManager takes the role back for the next
    // entry.
    if (body.asManager) managers.add(member)
    else managers.delete(member)
    const room = body.room === 'open' ? demoRoomIds.open : demoRoomIds.small
    const { start, end } = times()
    return {
      room,
      isCoach: member === coach,
      courseInfo: {
        course_name: names[room],
        coach_name: coach.nickname,
        date: dayjs(start).format('YYYY-MM-DD'),
        start_time: dayjs(start).format('HH:mm'),
        end_time: dayjs(end).format('HH:mm'),
        start_at: serverTime(start),
        end_at: serverTime(end),
        thumb_url: pictureOf('woman', room % 7, 'square'),
        is_activity_course: room === demoRoomIds.open,
      },
    }
  })
}
