/*
 * Keeps all conversations in memory as threads with one seat for each member in them, and turns
 * them into the lists that members see. `between`, `noticesOf` and `openForGroup` make a thread on
 * first use and hand back the same one later. `post` then stores a message, tells each seat and
 * brings its list up to date, while `markRead` moves one seat's reading position on.
 * `openForGroup` takes no seats itself, so a message posted there reaches nobody until seats are
 * taken.
 */
import { randomUUID } from 'node:crypto'
import { $TIM } from '../../src/platform/chat/constants.ts'
import type { Content, Conversation, GroupProfile } from '../../src/platform/chat/records.ts'
import type { Studio } from '../core.ts'
import { news } from './news.ts'
import {
  conversationOf,
  messageOf,
  newThread,
  takeSeat,
  type Entry,
  type Seat,
  type Thread,
} from './thread.ts'
import { users } from './users.ts'

const { CONV_C2C, CONV_GROUP, CONV_SYSTEM, MSG_GRP_TIP } = $TIM.TYPES

interface Posting {
  ID?: string
  nameCard?: string
  /** In ms; for the demo's past. */
  at?: number
  /** False: it reaches those who are in chat now, and stands in no history. */
  isKept?: boolean
}

/** All conversations: what is said in them reaches their members, and each member has a list of them. */
export function threads(studio: Studio) {
  const people = studio.use(users)
  const { tell, tellIfThere } = studio.use(news)
  const all = new Map<string, Thread>()
  // Weak, so that a group's function can go with its thread once `closeForGroup` has dropped it.
  const groupProfiles = new WeakMap<Thread, (userID: string) => GroupProfile>()

  // Keys begin with the type, which keeps equal ids of a group and a member apart. For a key
  // already there `type` is ignored.
  function open(key: string, type: Thread['type']) {
    if (!all.has(key)) all.set(key, newThread(type))
    return all.get(key)!
  }

  function describe(thread: Thread, seat: Seat): Conversation {
    return {
      ...conversationOf(thread, seat),
      userProfile: thread.type === CONV_C2C ? people.profileOf(seat.peer) : undefined,
      groupProfile: groupProfiles.get(thread)?.(seat.userID),
    }
  }

  /** Pinned ones first, then the latest. */
  const listOf = (userID: string) =>
    [...all.values()]
      .filter(({ seats }) => seats.get(userID)?.isListed)
      .sort((a, b) => b.lastAt - a.lastAt)
      .map((thread) => describe(thread, thread.seats.get(userID)!))
      .sort((a, b) => Number(b.isPinned) - Number(a.isPinned))

  const tellList = (userID: string) => tellIfThere(userID, 'CONVERSATION_LIST_UPDATED', () => listOf(userID))

  function post(thread: Thread, from: string, content: Content, posting: Posting = {}) {
    const { ID = randomUUID(), nameCard = '', at = studio.now(), isKept = true } = posting
    // The entry's index in `entries`, so it has to be read before the push: after three kept
    // entries the next gets 3. An entry outside the history has -1.
    const place = isKept ? thread.entries.length : -1
    const time = Math.floor(at / 1000)
    const entry: Entry = {
      ID,
      place,
      sender: people.profileOf(from),
      nameCard,
      time,
      content,
      isRevoked: false,
    }
    // Entries that aren't kept can be found by ID too.
    thread.byId.set(ID, entry)
    if (isKept) {
      thread.entries.push(entry)
      thread.lastAt = at
    }
    for (const seat of thread.seats.values()) {
      // A group tip counts as received even for the member it comes from.
      const hasSent = seat.userID === from && content.type !== MSG_GRP_TIP
      tell(seat.userID, hasSent ? 'MESSAGE_SENT' : 'MESSAGE_RECEIVED', [messageOf(thread, seat, entry)])
      if (!isKept) continue
      // A kept message puts the conversation back on the list of a member who had it unlisted.
      seat.isListed = true
      tellList(seat.userID)
    }
    return entry
  }

  function markRead(thread: Thread, seat: Seat) {
    // `read` counts the entries already read: at 3 of 5, entries 3 and 4 are new and `read`
    // becomes 5. A second call finds nothing and tells nobody.
    const newlyRead = thread.entries.slice(seat.read)
    if (!newlyRead.length) return
    seat.read = thread.entries.length
    tellList(seat.userID)

    const peer = thread.type === CONV_C2C && thread.seats.get(seat.peer)
    if (!peer) return
    // Described from the peer's seat, so 'out' leaves just what the peer wrote.
    const messages = newlyRead
      .map((entry) => messageOf(thread, peer, entry))
      .filter(({ flow }) => flow === 'out')
    if (messages.length) tell(peer.userID, 'MESSAGE_READ_BY_PEER', messages)
  }

  return {
    describe,
    listOf,
    tellList,
    post,
    markRead,

    between(one: string, other: string) {
      // Sorted, so that both directions share a thread: '7' with '12' and '12' with '7' give '12
      // 7'.
      const thread = open(CONV_C2C + [one, other].sort().join(' '), CONV_C2C)
      takeSeat(thread, one, other)
      takeSeat(thread, other, one)
      return thread
    },
    noticesOf(userID: string) {
      const thread = open(CONV_SYSTEM + userID, CONV_SYSTEM)
      takeSeat(thread, userID, '')
      return thread
    },
    openForGroup(groupID: string, profileFor: (userID: string) => GroupProfile) {
      const thread = open(CONV_GROUP + groupID, CONV_GROUP)
      groupProfiles.set(thread, profileFor)
      return thread
    },
    closeForGroup: (groupID: string) => void all.delete(CONV_GROUP + groupID),
  }
}
