import type { Id } from '@/api/types'
import { customField } from '@/platform/chat/groups'
import { $TUIKit } from '@/platform/chat/im'
import { push, toast, withLoading } from '@/shell'
import { useTimStore } from '@/store'
import { knownId } from '@/utils/ids'

/** Opens the group chat of a class, which has the id of the class's live room. */
export async function openChatConversation(room: Id | null | undefined, loadingText = '加载中...') {
  const id = knownId(room)
  if (!id) return toast('暂无房间信息')

  // Both at once: until the rest is known, nothing that is sent may reach the chat that was open before.
  const conversationID = `GROUP${id}`
  const tim = useTimStore()
  tim.setConversationID(conversationID)
  tim.setConversation({ conversationID })
  $TUIKit.setMessageRead({ conversationID }).catch(() => undefined)

  const answer = await withLoading(loadingText, () => $TUIKit.getConversationProfile(conversationID)).catch(
    () => toast('暂无信息获取失败'),
  )
  if (!answer) return
  const { conversation } = answer.data
  tim.setConversation(conversation)
  const conversationName = customField(conversation.groupProfile?.groupCustomField, 'RoomName')
  await push('/pages/TUIKit/TUIPages/TUIChat/index', { conversationName })
}
