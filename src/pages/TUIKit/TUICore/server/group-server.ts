import { shallowRef, watch } from 'vue'
import { TUIServerBase } from '@/components/chat/server-base'
import { $TIM, type GroupProfile } from '@/platform/chat/im'
import { createLogger } from '@/utils/log'

const log = createLogger('Chat')

/** The group whose chat was open when it was made. It never turns to another, whatever is opened above its page. */
export class TUIGroupServer extends TUIServerBase {
  /** Nothing without a group, and after its end. */
  readonly group = shallowRef(this.store.conversation.groupProfile)
  private readonly conversationID = this.store.conversation.conversationID

  constructor() {
    super()
    this.bindTIMEvent($TIM.EVENT.GROUP_ATTRIBUTES_UPDATED, ({ groupID, groupAttributes }) =>
      log.info(groupID, groupAttributes),
    )
    watch(
      () => this.store.conversation,
      ({ conversationID, groupProfile }) => {
        if (groupProfile && conversationID === this.conversationID) this.group.value = groupProfile
      },
    )
  }

  async updateGroupProfile(change: Pick<GroupProfile, 'groupID' | 'name' | 'notification'>) {
    const { group: groupProfile } = (await this.TUICore.updateGroupProfile(change)).data
    const { conversation } = this.store
    if (conversation.conversationID === this.conversationID)
      this.store.setConversation({ ...conversation, groupProfile })
  }

  async dismissGroup(groupID: string) {
    await this.TUICore.dismissGroup(groupID)
    this.group.value = undefined
    if (this.store.conversation.conversationID === this.conversationID) this.store.setConversation({})
  }
}
