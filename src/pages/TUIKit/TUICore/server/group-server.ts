import { shallowRef, watch } from 'vue'
import { TUIServerBase } from '@/components/chat/server-base'
import { refusalCodes } from '@/platform/chat/codes'
import { $TIM, type GroupProfile } from '@/platform/chat/im'
import type { ServiceError } from '@/platform/service'
import { createLogger } from '@/utils/log'

const log = createLogger('Chat')

/** The group whose chat was open when it was made. It never turns to another, whatever is opened above its page. */
export class TUIGroupServer extends TUIServerBase {
  /** Nothing without a group, and after its end. */
  readonly group = shallowRef(this.store.conversation.groupProfile)
  private readonly conversation = this.store.conversation

  constructor() {
    super()
    this.bindTIMEvent($TIM.EVENT.GROUP_ATTRIBUTES_UPDATED, ({ groupID, groupAttributes }) =>
      log.info(groupID, groupAttributes),
    )
    watch(
      () => this.store.conversation,
      ({ groupProfile }) => {
        if (groupProfile && this.isOpen) this.group.value = groupProfile
      },
    )
  }

  /** Makes the group's chat the store's open conversation again, after another page or a login stood above. */
  updateStore() {
    if (!this.group.value) return
    this.store.setConversationID(this.conversation.conversationID!)
    this.store.setConversation({ ...this.conversation, groupProfile: this.group.value })
  }

  async updateGroupProfile(change: Pick<GroupProfile, 'groupID' | 'name' | 'notification'>) {
    this.group.value = (await this.TUICore.updateGroupProfile(change)).data.group
    if (this.isOpen) this.updateStore()
  }

  async dismissGroup(groupID: string) {
    await this.TUICore.dismissGroup(groupID).catch((error: ServiceError) => {
      // It ended by an earlier tap whose answer was lost.
      if (error.code !== refusalCodes.noGroup) throw error
    })
    this.group.value = undefined
    if (this.isOpen) this.store.setConversation({})
  }

  private get isOpen() {
    return this.store.conversation.conversationID === this.conversation.conversationID
  }
}
