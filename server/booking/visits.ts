/*
 * Counts payments by member and studio in one map, which `add` raises and the rest only reads. A
 * pair without an entry counts as 0, which means new.
 */
import type { Studio } from '../core.ts'
import { halls, isOnline } from './data/halls.ts'
import type { Member } from '../account/data/members.ts'

/** How often members have paid for something at a studio: whoever never did is new there. */
export function visits({ get }: Studio) {
  const counts = new Map<string, number>()
  const key = (member: Member, hallId: number) => `${member.id} ${hallId}`
  const count = (member: Member, hallId: number) => counts.get(key(member, hallId)) ?? 0

  // True only while the count is exactly 1: before the first `add` it is false, and after the
  // second again.
  get('hallcore/member/hall-first-consume', ({ member, query }) => ({
    is_first_consume: count(member, Number(query.hall_id)) === 1,
  }))

  return {
    add(member: Member, hallId: number) {
      counts.set(key(member, hallId), count(member, hallId) + 1)
    },
    isNew: (member: Member, hallId: number) => !count(member, hallId),
    newAt: (member: Member) => halls.map(({ id }) => id).filter((id) => !isOnline(id) && !count(member, id)),
  }
}
