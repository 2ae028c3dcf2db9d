import { ref } from 'vue'
import { TUIServerBase } from '@/components/chat/server-base'
import { appConfig } from '@/config/app'
import { $TIM, tim_sdk_ready, type Conversation, type GroupProfile } from '@/platform/chat/im'
import { customField, isClassGroup } from '@/platform/chat/groups'
import { storage } from '@/shell'

const { EVENT, TYPES } = $TIM

/** Keeps the store's list of conversations up to date, with the groups of classes under their classes' names. */
export class TUIConversationServer extends TUIServerBase {
  /** Until the first list has come, or has failed to. */
  readonly isWaiting = ref(true)
  /** The groups of classes that have been looked up. */
  private readonly conversationMap = new Map<string, GroupProfile>()
  private latestUpdate = 0

  constructor() {
    super()
    storage.set(`TIM_${appConfig.imSdkAppId}_isTUIKit`, true)
    this.bindTIMEvent(EVENT.CONVERSATION_LIST_UPDATED, this.handleConversationListUpdate)
    this.bindTIMEvent(EVENT.SDK_READY, this.getConversationList)
    if (tim_sdk_ready.value) void this.getConversationList()
  }

  /** When it fails, the list comes with the next event. */
  async getConversationList() {
    const answer = await this.TUICore.getConversationList().catch(() => undefined)
    if (answer) await this.handleConversationListUpdate(answer.data.conversationList)
    else this.isWaiting.value = false
  }

  deleteConversation = (conversationID: string) => this.TUICore.deleteConversation(conversationID)

  pinConversation = (conversationID: string, isPinned: boolean) =>
    this.TUICore.pinConversation({ conversationID, isPinned })

  /** The system's notices can't be muted. */
  async muteConversation({ type, userProfile, groupProfile }: Conversation, isMuted: boolean) {
    const messageRemindType = isMuted ? TYPES.MSG_REMIND_ACPT_NOT_NOTE : TYPES.MSG_REMIND_ACPT_AND_NOTE
    if (type === TYPES.CONV_C2C && userProfile) {
      await this.TUICore.setMessageRemindType({ userIDList: [userProfile.userID], messageRemindType })
    } else if (type === TYPES.CONV_GROUP && groupProfile) {
      await this.TUICore.setMessageRemindType({ groupID: groupProfile.groupID, messageRemindType })
    }
  }

  private async handleConversationListUpdate(list: Conversation[]) {
    const mine = ++this.latestUpdate
    const owner = this.store.userInfo?.userID
    await this.getConversationDetail(list)
    // Meanwhile a newer list may have come, or its owner may have logged out.
    if (mine !== this.latestUpdate || (owner && owner !== this.store.userInfo?.userID)) return
    this.store.setConversationList(list.map((conversation) => this.withRoomName(conversation)))
    this.isWaiting.value = false
  }

  /** When one look-up fails, all are tried again with the next list. */
  private async getConversationDetail(list: Conversation[]) {
    const unknown = list.filter(
      ({ conversationID, groupProfile }) =>
        isClassGroup(groupProfile) && !this.conversationMap.has(conversationID),
    )
    const asked = unknown.map(({ conversationID }) => this.TUICore.getConversationProfile(conversationID))
    for (const { data } of await Promise.all(asked).catch(() => [])) {
      const { conversationID, groupProfile } = data.conversation
      if (groupProfile) this.conversationMap.set(conversationID, groupProfile)
    }
  }

  private withRoomName(conversation: Conversation): Conversation {
    const known = this.conversationMap.get(conversation.conversationID)
    if (!known || !conversation.groupProfile) return conversation
    const roomName = customField(known.groupCustomField, 'RoomName')
    return { ...conversation, groupProfile: { ...conversation.groupProfile, roomName } }
  }
}
