import type { Member } from '../account/data/members.ts'

/** Who does something to whom: following, say. */
function relation() {
  const pairs = new Map<Member, Set<Member>>()
  return {
    has: (from: Member | undefined, to: Member) => Boolean(from && pairs.get(from)?.has(to)),
    add: (from: Member, to: Member) => void pairs.set(from, (pairs.get(from) ?? new Set<Member>()).add(to)),
    remove: (from: Member, to: Member) => void pairs.get(from)?.delete(to),
    from: (member: Member) => [...(pairs.get(member) ?? [])],
    to: (member: Member) => [...pairs.keys()].filter((from) => pairs.get(from)!.has(member)),
  }
}

/** Whom members follow, and whom they want to see nothing of. */
export const relations = () => ({ follows: relation(), shields: relation() })
