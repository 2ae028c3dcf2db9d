import { $TUIKit, type Conversation } from '@/platform/chat/im'
import { push } from '@/shell'
import { useTimStore } from '@/store'
import { createLogger } from '@/utils/log'

const log = createLogger('Chat')

export const chatPage = '/pages/TUIKit/TUIPages/TUIChat/index'

/** Id and record change together, so that nothing is ever left of the chat that was open before. */
export function makeCurrent(conversation: Conversation) {
  const tim = useTimStore()
  tim.setConversationID(conversation.conversationID)
  tim.setConversation(conversation)
}

/** Completes the open conversation, unless another is open by then. Nothing comes back when it fails. */
export async function loadProfile(conversationID: string) {
  const tim = useTimStore()
  const answer = await $TUIKit.getConversationProfile(conversationID).catch((error) => void log.warn(error))
  if (!answer || tim.conversationID !== conversationID) return
  tim.setConversation(answer.data.conversation)
  return answer.data.conversation
}

/** Opens at once with what is known; the rest follows. */
export function openChat(conversation: Conversation, conversationName: string) {
  makeCurrent(conversation)
  void push(chatPage, { conversationName })
  void loadProfile(conversation.conversationID)
}
