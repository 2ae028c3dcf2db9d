import { useBusy } from '@/hooks/asking/use-busy'
import { chatPage, makeCurrent } from '@/hooks/open-chat-conversation'
import { $TUIKit, type Conversation } from '@/platform/chat/im'
import { push } from '@/shell'
import { useTimStore } from '@/store'
import { createLogger } from '@/utils/log'

const log = createLogger('Chat')

/** Completes the open conversation, unless another is open by then. Nothing comes back when it fails. */
export async function loadProfile(conversationID: string) {
  const tim = useTimStore()
  const answer = await $TUIKit.getConversationProfile(conversationID).catch((error) => void log.warn(error))
  if (!answer || tim.conversationID !== conversationID) return
  tim.setConversation(answer.data.conversation)
  return answer.data.conversation
}

/** The chat page reads its conversation when its code has arrived: until then no second tap may change it. */
const [, once] = useBusy()

/** Opens at once with what is known; the rest follows. */
export const openChat = (conversation: Conversation, conversationName: string) =>
  once(() => {
    makeCurrent(conversation)
    void loadProfile(conversation.conversationID)
    return push(chatPage, { conversationName })
  })
