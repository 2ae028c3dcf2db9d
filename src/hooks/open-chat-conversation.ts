import type { Id } from '@/api/types'
import { customField } from '@/platform/chat/groups'
import { $TUIKit, type Conversation } from '@/platform/chat/im'
import { pages, push, toast, withLoading } from '@/shell'
import { useTimStore } from '@/store'
import { knownId } from '@/utils/ids'

export const chatPage = '/pages/TUIKit/TUIPages/TUIChat/index'

/** Id and record change together, so that nothing is ever left of the chat that was open before. */
export function makeCurrent(conversation: Conversation) {
  const tim = useTimStore()
  tim.setConversationID(conversation.conversationID)
  tim.setConversation(conversation)
}

/** Opens the group chat of a class, which has the id of the class's live room. */
export async function openChatConversation(room: Id | null | undefined, loadingText = '加载中...') {
  const id = knownId(room)
  if (!id) return toast('暂无房间信息')

  const from = pages().at(-1)
  const conversationID = `GROUP${id}`
  makeCurrent({ conversationID })
  $TUIKit.setMessageRead({ conversationID }).catch(() => undefined)

  const answer = await withLoading(loadingText, () => $TUIKit.getConversationProfile(conversationID)).catch(
    () => toast('暂无信息获取失败'),
  )
  // The member may have gone back meanwhile.
  if (!answer || pages().at(-1) !== from) return
  const { conversation } = answer.data
  makeCurrent(conversation)
  const conversationName = customField(conversation.groupProfile?.groupCustomField, 'RoomName')
  await push(chatPage, { conversationName })
}
