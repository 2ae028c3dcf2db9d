/** A conversation as the server keeps it, and what each of its members sees of it. */
import { $TIM } from '../../src/platform/chat/constants.ts'
import type {
  ChatMessage,
  Content,
  Conversation,
  ConversationType,
  RemindType,
  UserProfile,
} from '../../src/platform/chat/records.ts'
import { summaries } from './content.ts'

const { CONV_C2C, MSG_TEXT, MSG_GRP_TIP } = $TIM.TYPES

export interface Entry {
  ID: string
  /** Its index among the entries; -1 for what is passed on without being kept. */
  place: number
  sender: UserProfile
  nameCard: string
  /** Unix seconds. */
  time: number
  content: Content
  isRevoked: boolean
}

/** One member's side of a thread. */
export interface Seat {
  userID: string
  /** The other member or the group; empty for the system's notices. */
  peer: string
  /** So many entries are read, and so many were cleared away with the conversation. */
  read: number
  cleared: number
  deleted: Set<string>
  isListed: boolean
  isPinned: boolean
  remind: RemindType | ''
}

export interface Thread {
  type: ConversationType
  entries: Entry[]
  byId: Map<string, Entry>
  seats: Map<string, Seat>
  /** When its last entry came, in ms. */
  lastAt: number
}

export const newThread = (type: ConversationType): Thread => ({
  type,
  entries: [],
  byId: new Map(),
  seats: new Map(),
  lastAt: 0,
})

/** Who comes later can read what was said before, but none of it is unread. */
export function takeSeat({ seats, entries }: Thread, userID: string, peer: string) {
  if (seats.has(userID)) return
  const read = entries.length
  seats.set(userID, {
    userID,
    peer,
    read,
    cleared: 0,
    deleted: new Set(),
    isListed: false,
    isPinned: false,
    remind: '',
  })
}

export const isShownAt = (seat: Seat) => (entry: Entry) =>
  entry.place >= seat.cleared && !seat.deleted.has(entry.ID)

export function messageOf(thread: Thread, seat: Seat, entry: Entry): ChatMessage {
  const { ID, sender, nameCard, time, content, isRevoked } = entry
  const isOwn = sender.userID === seat.userID
  const isPair = thread.type === CONV_C2C
  return {
    // What was withdrawn stays with its author alone, who may want to write it anew.
    ...(isRevoked && !isOwn ? { type: MSG_TEXT, payload: { text: '' } } : content),
    ID,
    conversationID: thread.type + seat.peer,
    conversationType: thread.type,
    from: sender.userID,
    to: isPair && !isOwn ? seat.userID : seat.peer,
    flow: isOwn ? 'out' : 'in',
    status: 'success',
    time,
    nick: sender.nick,
    nameCard,
    avatar: sender.avatar,
    isRevoked,
    isDeleted: false,
    isPeerRead: isPair && isOwn && entry.place < (thread.seats.get(seat.peer)?.read ?? 0),
  }
}

/** A row of the list, but for the profile of the peer. */
export function conversationOf({ type, entries }: Thread, seat: Seat): Conversation {
  const counts = ({ sender, content, isRevoked }: Entry) =>
    sender.userID !== seat.userID && !isRevoked && content.type !== MSG_GRP_TIP
  const last = entries.findLast(isShownAt(seat))
  return {
    conversationID: type + seat.peer,
    type,
    unreadCount: entries.slice(seat.read).filter(counts).length,
    isPinned: seat.isPinned,
    messageRemindType: seat.remind,
    lastMessage: last && lastMessageOf(last, seat),
  }
}

function lastMessageOf(
  { time: lastTime, sender, content, isRevoked }: Entry,
  seat: Seat,
): Conversation['lastMessage'] {
  const said = (text: string) => ({ lastTime, type: MSG_TEXT, payload: { text }, messageForShow: text })
  if (isRevoked) return said(`${sender.userID === seat.userID ? '你' : sender.nick}撤回了一条消息`)
  if (content.type === MSG_TEXT) return said(content.payload.text)
  return { lastTime, type: content.type, messageForShow: summaries[content.type] }
}
