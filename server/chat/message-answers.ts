/*
 * Answers questions about conversations and messages. Nearly every answer starts with `sideOf`,
 * which turns a conversation id into the shared thread and the asker's own seat in it. What
 * concerns one member, such as reading, pinning, muting reminders, clearing or deleting, changes
 * only the seat; posting and withdrawing change the thread for all. Messages go out through
 * `messageOf`, which shapes an entry for the seat that looks at it.
 */
import { $TIM } from '../../src/platform/chat/constants.ts'
import type { Studio } from '../core.ts'
import type { Answers } from './answers.ts'
import { checkedContent, text } from './content.ts'
import { frontDesk } from './front-desk.ts'
import { groups } from './groups.ts'
import { news } from './news.ts'
import { deny } from './refusals.ts'
import { isShownAt, messageOf, type Seat } from './thread.ts'
import { threads } from './threads.ts'
import { users } from './users.ts'

const { CONV_C2C, CONV_GROUP, CONV_SYSTEM, MSG_CUSTOM, MSG_GRP_TIP } = $TIM.TYPES

/** For so many seconds a message can be withdrawn. */
const revokeLimit = 120

/** What members may do with conversations and their messages. */
export function messageAnswers(studio: Studio) {
  const people = studio.use(users)
  const talk = studio.use(threads)
  const allGroups = studio.use(groups)
  const desk = studio.use(frontDesk)
  const { tell } = studio.use(news)
  const nowInSeconds = () => studio.now() / 1000

  function threadOf(conversationID: string, userID: string) {
    if (conversationID === CONV_SYSTEM) return talk.noticesOf(userID)
    // The prefix gives the kind and the rest the peer: `C2C12` is the pair conversation with
    // member 12. An id without a known prefix, or with nothing after it, is refused.
    const [, type, peer = ''] = /^(C2C|GROUP)(.+)$/.exec(conversationID) ?? deny('badInput')
    // Entering is also the check of membership, so a stranger gets a refusal instead of the
    // thread.
    if (type === CONV_GROUP) return allGroups.enter(peer, userID).group.thread
    return talk.between(userID, people.need(peer).userID)
  }

  /** A member reaches only the threads in which they have a seat. */
  function sideOf(conversationID: string, userID: string) {
    const thread = threadOf(conversationID, userID)
    return { thread, seat: thread.seats.get(userID)! }
  }

  function changeSeat(conversationID: string, userID: string, change: Partial<Seat>) {
    Object.assign(sideOf(conversationID, userID).seat, change)
    // Only this member's list is sent again, since nobody else's side has changed.
    talk.tellList(userID)
  }

  return {
    getConversationList: (_, from) => ({ conversationList: talk.listOf(from) }),

    getConversationProfile(conversationID, from) {
      const { thread, seat } = sideOf(conversationID, from)
      return { conversation: talk.describe(thread, seat) }
    },

    deleteConversation(conversationID, from) {
      // The entries stay for the others; only this seat moves past them. With 12 entries,
      // `cleared` becomes 12, which hides places 0 to 11, and the next message at place 12 shows
      // again. `read` moves along so that nothing hidden counts as unread.
      const { length } = threadOf(conversationID, from).entries
      changeSeat(conversationID, from, { isListed: false, isPinned: false, read: length, cleared: length })
    },

    pinConversation: ({ conversationID, isPinned }, from) =>
      changeSeat(conversationID, from, { isPinned: !!isPinned }),

    setMessageRemindType({ userIDList, groupID, messageRemindType: remind }, from) {
      // A list of members means pair conversations, even when it is empty; the group is used only
      // when no list is given.
      const conversationIDs = userIDList?.map((userID) => CONV_C2C + userID) ?? [CONV_GROUP + groupID]
      conversationIDs.forEach((id) => changeSeat(id, from, { remind }))
    },

    setMessageRead({ conversationID }, from) {
      const { thread, seat } = sideOf(conversationID, from)
      talk.markRead(thread, seat)
    },

    getMessageList({ conversationID, count, nextReqMessageID }, from) {
      const { thread, seat } = sideOf(conversationID, from)
      // The named message is where the last page began, so this page ends just before it. Without
      // one the page ends at the newest entry.
      const end = nextReqMessageID
        ? (thread.byId.get(nextReqMessageID) ?? deny('noMessage')).place
        : undefined
      // Hidden entries are filtered out before the page is cut, so they don't shorten it. With 250
      // shown and a count of 15, the page is the last 15, and its first ID leads to the 235 older
      // ones.
      const older = thread.entries.slice(0, end).filter(isShownAt(seat))
      const page = older.slice(-Math.min(count, 100))
      return {
        messageList: page.map((entry) => messageOf(thread, seat, entry)),
        nextReqMessageID: page[0]?.ID ?? '',
        isCompleted: page.length === older.length,
      }
    },

    /** Of the message only its address and content count: the sender is whom the socket knows. */
    sendMessage(message, from) {
      const { conversationType, to } = message
      if (conversationType !== CONV_C2C && conversationType !== CONV_GROUP) deny('badInput')
      const { thread, seat } = sideOf(conversationType + to, from)
      const ID = text(message.ID, 100)

      // The sender's phone chooses the ID, so sending again after a lost answer returns the stored
      // message and posts nothing. An ID that another member has used is refused.
      const known = thread.byId.get(ID)
      if (known)
        return known.sender.userID === from ? { message: messageOf(thread, seat, known) } : deny('badInput')

      const own = conversationType === CONV_GROUP ? allGroups.enter(to, from).own : undefined
      // `muteUntil` starts at 0, which is always past, so a member is muted only while a later
      // time stands there.
      if (own && own.muteUntil > nowInSeconds()) deny('muted')
      const content = checkedContent(message)
      // The commands of a live class would fill its history with what nobody sees.
      const isKept = content.type !== MSG_CUSTOM
      const entry = talk.post(thread, from, content, { ID, nameCard: own?.nameCard, isKept })
      // Only pair messages that are kept are offered to the desk, which ignores those addressed to
      // anybody else.
      if (conversationType === CONV_C2C && isKept) desk.overhear(to, from, content)
      return { message: messageOf(thread, seat, entry) }
    },

    revokeMessage({ conversationID, ID }, from) {
      const { thread, seat } = sideOf(conversationID, from)
      const entry = thread.byId.get(ID)
      // A missing entry and somebody else's get the same refusal. Tips are refused even to the
      // operator who counts as their sender.
      if (entry?.sender.userID !== from || entry.content.type === MSG_GRP_TIP) deny('noMessage')
      // Withdrawing twice is no error: the second time skips the time limit and the news and gives
      // the same answer.
      if (!entry.isRevoked) {
        // Both sides are in seconds, and exactly 120 still passes.
        if (nowInSeconds() - entry.time > revokeLimit) deny('tooOldToRevoke')
        entry.isRevoked = true
        // Each seat gets its own version, because the text stays visible to the author and is
        // blanked for the others.
        for (const other of thread.seats.values()) {
          tell(other.userID, 'MESSAGE_REVOKED', [messageOf(thread, other, entry)])
          talk.tellList(other.userID)
        }
      }
      return { message: messageOf(thread, seat, entry) }
    },

    deleteMessage(messages, from) {
      // The ID is noted in the asker's seat alone, so the others keep seeing the message. The list
      // is sent once, after the whole batch.
      for (const { conversationID, ID } of messages) sideOf(conversationID, from).seat.deleted.add(ID)
      talk.tellList(from)
    },
  } satisfies Partial<Answers>
}
