import { reactive } from 'vue'
import { makeCurrent } from '@/hooks/open-chat-conversation'
import { useTimStore } from '@/store'
import { createLogger } from '@/utils/log'
import type { IMService } from './im-service'
import type { Visit } from './use-visit'

const log = createLogger('RoomChat')

/** The sheet with the chat of the class, and what is unread there. */
export function useRoomChat(visit: Visit, im: IMService) {
  const tim = useTimStore()
  let loadMessageModal = false
  /** Counts the questions. An answer from before the sheet was last opened counts what has been read since. */
  let turn = 0

  const chat = reactive({
    unreadCount: 0,
    isMessageVisible: false,

    async refreshUnreadCount() {
      // The open sheet is about to mark as read what has just come, so asking now would still count it.
      if (chat.isMessageVisible) return
      const mine = ++turn
      const conversation = await im.getConversationProfile().catch((error) => void log.warn(error))
      if (conversation && mine === turn) chat.unreadCount = conversation.unreadCount ?? 0
    },

    async showMessageModal() {
      if (visit.isOver) return
      turn++
      chat.unreadCount = 0
      im.setMessageRead()
      // A notification may have opened another chat above the room since.
      if (!loadMessageModal || tim.conversationID !== im.conversationID) await loadConversation()
      chat.isMessageVisible = loadMessageModal
    },
  })

  /** The chat view takes its conversation from the store when it is made. */
  async function loadConversation() {
    loadMessageModal = false
    const conversation = await im.getConversationProfile().catch((error) => void log.warn(error))
    if (!conversation || visit.isOver) return
    makeCurrent(conversation)
    loadMessageModal = true
  }

  return chat
}
