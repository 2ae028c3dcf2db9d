import { shallowRef, watch } from 'vue'
import {
  $TIM,
  type ChatMessage,
  type Conversation,
  type GroupProfile,
  type ImAnswer,
  type MessagePage,
  type NewMessage,
  type Payloads,
} from '@/platform/chat/im'
import type { LocalFile } from '@/platform/files'
import { TUIServerBase } from './server-base'

const { EVENT, TYPES } = $TIM
const pageSize = 20

/**
 * Hears of each text that has been sent. Components take it as a property: their events end with them, and the sheet
 * with the chat may be closed by then.
 */
export type SendMessageListener = (result: ImAnswer<{ message: ChatMessage }>) => void

/**
 * The messages of the conversation that was open when it was made. It stays with that one: a chat page below
 * another keeps its own messages, and what is written in it goes to the person that it shows.
 */
export class TUIChatServer extends TUIServerBase {
  readonly conversationID = this.store.conversationID
  /** Empty when there is none, or none any more. */
  readonly conversation = shallowRef<Partial<Conversation>>({})
  /** Oldest first. */
  readonly messageList = shallowRef<ChatMessage[]>([])

  private currentStore?: Omit<MessagePage, 'messageList'>
  private loading?: Promise<MessagePage>

  /** `onDelete` hears of each deletion: no event of the chat tells of one. The view may be closed by then. */
  constructor(private readonly onDelete?: (messages: ChatMessage[]) => void) {
    super()
    this.bindTIMEvent(EVENT.MESSAGE_RECEIVED, this.handleMessageReceived)
    this.bindTIMEvent(EVENT.MESSAGE_MODIFIED, this.handleMessageModified)
    this.bindTIMEvent(EVENT.MESSAGE_REVOKED, this.replace)
    this.bindTIMEvent(EVENT.MESSAGE_READ_BY_PEER, this.replace)
    this.bindTIMEvent(EVENT.GROUP_LIST_UPDATED, this.handleGroupListUpdated)
    this.bindTIMEvent(EVENT.SDK_READY, this.handleReady)

    // The profile may come after the chat has opened.
    watch(() => this.store.conversation, this.takeProfile, { flush: 'sync' })
    watch(
      () => this.store.isLogin,
      (isLogin) => isLogin || this.forget(),
    )
    if (this.conversationID) this.conversation.value = { conversationID: this.conversationID }
    if (this.store.conversation.conversationID) this.takeProfile(this.store.conversation)
    this.store.resetChat()
    this.loadFirstPage()
  }

  /** Makes this the store's open conversation again, after another was opened above it. */
  updateStore() {
    this.store.setConversationID(this.conversationID)
    this.store.setConversation(this.conversation.value)
    this.store.setMessageList(this.messageList.value)
  }

  /** The next older page; nothing once it is known that there is none. */
  async getHistoryMessageList(): Promise<MessagePage | undefined> {
    if (this.currentStore?.isCompleted) return
    return (this.loading ??= this.getMessageList().finally(() => (this.loading = undefined)))
  }

  /** Throws at once when there can't even be a message that the list would mark, as without a login to chat. */
  sendTextMessage = (text: string) =>
    this.send(this.TUICore.createTextMessage(this.handleMessageOptions({ text })))

  sendFaceMessage = async (face: Payloads['TIMFaceElem']) =>
    this.send(this.TUICore.createFaceMessage(this.handleMessageOptions(face)))

  /** With its size, the picture has its shape before it has gone up. */
  sendImageMessage = async (file: LocalFile, size: { width: number; height: number }) =>
    this.send(this.TUICore.createImageMessage(this.handleMessageOptions({ file: { ...file, ...size } })))

  sendVideoMessage = async (file: LocalFile) =>
    this.send(this.TUICore.createVideoMessage(this.handleMessageOptions({ file })))

  async sendAudioMessage(file: LocalFile) {
    const onProgress = (progress: number) => this.change(message.ID, (held) => ({ ...held, progress }))
    const message: ChatMessage = this.TUICore.createAudioMessage({
      ...this.handleMessageOptions({ file }),
      onProgress,
    })
    return this.send(message)
  }

  async resendMessage(message: ChatMessage) {
    this.replace([(await this.TUICore.resendMessage(message)).data.message])
  }

  async revokeMessage(message: ChatMessage) {
    this.replace([(await this.TUICore.revokeMessage(message)).data.message])
  }

  async deleteMessage(messages: ChatMessage[]) {
    await this.TUICore.deleteMessage(messages)
    this.publish(without(this.messageList.value, messages))
    this.onDelete?.(messages)
  }

  setMessageRead() {
    const { conversationID } = this
    if (conversationID) this.TUICore.setMessageRead({ conversationID }).catch(() => undefined)
  }

  private get isOpen() {
    return this.store.conversationID === this.conversationID
  }

  private takeProfile = (conversation: Partial<Conversation>) => {
    const { conversationID } = conversation
    // A logout empties the store, too. It ends no chat: the member may come back.
    const isGone = this.isOpen && this.store.isLogin
    if (conversationID ? conversationID === this.conversationID : isGone)
      this.conversation.value = conversation
  }

  /** The member's next login loads the newest page again. */
  private forget() {
    this.currentStore = undefined
    this.messageList.value = []
  }

  private loadFirstPage() {
    if (this.conversationID) this.getHistoryMessageList().catch(() => undefined)
  }

  /** After a login that the chat was waiting for, and not when a lost line is back. */
  private handleReady() {
    if (this.currentStore) return
    this.loadFirstPage()
    if (this.isOpen) this.setMessageRead()
  }

  private async getMessageList() {
    const { data: page } = await this.TUICore.getMessageList({
      conversationID: this.conversationID,
      nextReqMessageID: this.currentStore?.nextReqMessageID,
      count: pageSize,
    })
    const { messageList, ...paging } = page
    this.currentStore = paging
    this.publish([...messageList, ...without(this.messageList.value, messageList)])
    return page
  }

  /** The address is read from the id, which is there before any profile is. */
  private handleMessageOptions<Payload>(payload: Payload): NewMessage<Payload> {
    const conversationType = this.conversationID.startsWith(TYPES.CONV_C2C)
      ? TYPES.CONV_C2C
      : TYPES.CONV_GROUP
    const to = this.conversationID.slice(conversationType.length)
    return { to, conversationType, payload, needReadReceipt: true }
  }

  private async send(message: ChatMessage) {
    this.publish([...this.messageList.value, message])
    try {
      const answer = await this.TUICore.sendMessage(message)
      this.replace([answer.data.message])
      return answer
    } catch (error) {
      this.change(message.ID, (held) => (held.status === 'success' ? held : { ...held, status: 'fail' }))
      throw error
    }
  }

  private handleMessageReceived(messages: ChatMessage[]) {
    if (this.add(messages) && this.isOpen) this.setMessageRead()
  }

  /** Also brings what the member has written in another chat page with the same people. */
  private handleMessageModified(messages: ChatMessage[]) {
    this.replace(messages)
    this.add(messages.filter(({ flow }) => flow === 'out'))
  }

  /** Those of this conversation. True when there are any. */
  private add(messages: ChatMessage[]) {
    const own = messages.filter(({ conversationID }) => conversationID === this.conversationID)
    if (own.length) this.publish([...this.messageList.value, ...without(own, this.messageList.value)])
    return own.length > 0
  }

  private handleGroupListUpdated(groups: GroupProfile[]) {
    const groupProfile = groups.find(({ groupID }) => TYPES.CONV_GROUP + groupID === this.conversationID)
    if (!groupProfile) return
    this.conversation.value = { ...this.conversation.value, groupProfile }
    if (this.isOpen) this.store.setConversation(this.conversation.value)
  }

  private replace(messages: ChatMessage[]) {
    const changed = new Map(messages.map((message) => [message.ID, message]))
    this.publish(this.messageList.value.map((held) => changed.get(held.ID) ?? held))
  }

  private change(ID: string, changed: (held: ChatMessage) => ChatMessage) {
    this.replace(this.messageList.value.filter((held) => held.ID === ID).map(changed))
  }

  private publish(list: ChatMessage[]) {
    this.messageList.value = list
    if (this.isOpen) this.store.setMessageList(list)
  }
}

function without(messages: ChatMessage[], others: ChatMessage[]) {
  const taken = new Set(others.map(({ ID }) => ID))
  return messages.filter(({ ID }) => !taken.has(ID))
}
