import { defineStore } from 'pinia'
import { markRaw } from 'vue'
import { appConfig } from '@/config/app'
import type { ChatMessage, Conversation } from '@/platform/chat/im'

/** The state of chat: who is logged in there, the conversations, and the open one with its messages. */
export const useTimStore = defineStore('tim', {
  state: () => ({
    isLogin: false,
    userInfo: undefined as { userID?: string } | undefined,
    conversationList: [] as Conversation[],
    /** The studio's own groups, which the list of conversations leaves out. */
    fixedConversationList: [] as Conversation[],
    conversation: {} as Partial<Conversation>,
    conversationID: '',
    messageList: [] as ChatMessage[],
    scrollTop: 0,
  }),
  actions: {
    setLoginStatus(isLogin = false) {
      this.isLogin = isLogin
    },
    setUserInfo(user: { userID?: string } = {}) {
      this.userInfo = user
    },
    setConversationList(list: Conversation[]) {
      const isFixed = ({ conversationID }: Conversation) =>
        appConfig.imGroups.includes(conversationID.replace('GROUP@', '@'))
      this.fixedConversationList = list.filter(isFixed)
      this.conversationList = list.filter((conversation) => !isFixed(conversation))
    },
    setConversation(conversation: Partial<Conversation>) {
      this.conversation = conversation
    },
    setConversationID(id: string) {
      this.conversationID = id
    },
    resetConversationID() {
      this.conversationID = ''
    },
    setMessageList(list: ChatMessage[]) {
      // Messages are never altered, so thousands of them need no watching.
      this.messageList = markRaw(list)
    },
    resetChat() {
      this.messageList = []
    },
    setscrollTop(top: number) {
      this.scrollTop = top
    },
  },
})
