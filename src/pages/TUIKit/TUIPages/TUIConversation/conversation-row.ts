/*
 * Turns a conversation into the plain strings and flags that a row of the list shows. The name and
 * the muted state come from functions of their own, so other code can name a chat just as the list
 * does.
 */
import { $TIM, type Conversation } from '@/platform/chat/im'
import { caculateTimeago } from '@/utils/time-ago'

const { TYPES } = $TIM

export function conversationNameOf({ type, userProfile, groupProfile }: Conversation) {
  if (type === TYPES.CONV_SYSTEM) return '系统通知'
  // An empty nick falls through to the id as well, which `??` would not do.
  if (type === TYPES.CONV_C2C) return userProfile?.nick || userProfile?.userID || ''
  return groupProfile?.roomName || groupProfile?.name || groupProfile?.groupID || ''
}

export const isMuted = ({ messageRemindType }: Conversation) =>
  messageRemindType === TYPES.MSG_REMIND_ACPT_NOT_NOTE

/** What the list says of a conversation. A muted one has a dot in place of its badge, and its count in words. */
export function rowOf(conversation: Conversation) {
  const { type, userProfile, groupProfile, unreadCount = 0, lastMessage } = conversation
  const count = unreadCount > 99 ? '99+' : String(unreadCount)
  // Needs something unread: a muted chat with a count of 0 has neither dot nor badge.
  const hasDot = unreadCount > 0 && isMuted(conversation)
  const said = lastMessage?.type === TYPES.MSG_TEXT ? lastMessage.payload?.text : lastMessage?.messageForShow
  return {
    name: conversationNameOf(conversation),
    picture: type === TYPES.CONV_C2C ? userProfile?.avatar : groupProfile?.avatar,
    badge: unreadCount > 0 && !hasDot ? count : '',
    hasDot,
    lastLine: (hasDot ? `[${count}条]` : '') + (said ?? ''),
    time: lastMessage?.lastTime ? caculateTimeago(lastMessage.lastTime * 1000) : '',
  }
}
