import { ref, watch } from 'vue'
import { appConfig } from '@/config/app'
import { useBusy } from '@/hooks/asking/use-busy'
import { chatPage, makeCurrent } from '@/hooks/open-chat-conversation'
import { $TIM, $TUIKit, type UserProfile } from '@/platform/chat/im'
import { replace, toast, usePage } from '@/shell'
import { useTimStore } from '@/store'
import { loadProfile } from '../open-chat'
import { useUserChoice } from '../use-user-choice'
import { conversationNameOf } from './conversation-row'

const { TYPES } = $TIM
const groupTypes = [TYPES.GRP_WORK, TYPES.GRP_PUBLIC, TYPES.GRP_MEETING]

/** A new group is called after three of its members; its founder counts where there are no more. */
export function groupName(chosen: UserProfile[], own: UserProfile) {
  const called = ({ nick, userID }: UserProfile) => nick || userID
  const names = chosen.slice(0, 3).map(called).join(',')
  return chosen.length > 2 ? names : `${names}、${called(own)}`
}

/** Starts a chat with the one who is chosen, or founds a group of the type that the page was opened for. */
export function useNewChat() {
  const page = usePage()
  const groupType = groupTypes.find((type) => type === page.query.type)
  const choice = useUserChoice()
  const isFounding = ref(false)
  const [, once] = useBusy()
  const tim = useTimStore()

  /** For the name of a group. It is there by the time somebody has been found. */
  let own: UserProfile | undefined
  watch(
    () => choice.typed,
    async () => (own = (await $TUIKit.getMyProfile().catch(() => undefined))?.data ?? own),
  )

  async function open(conversationID: string) {
    if (!page.alive) return
    makeCurrent({ conversationID })
    $TUIKit.setMessageRead({ conversationID }).catch(() => undefined)
    const conversation = await loadProfile(conversationID)
    if (conversation && page.alive)
      await replace(chatPage, { conversationName: conversationNameOf(conversation) })
  }

  async function found(type: (typeof groupTypes)[number]) {
    const { data } = await $TUIKit.createGroup({
      name: groupName(choice.chosen, own ?? { userID: tim.userInfo?.userID ?? '', nick: '', avatar: '' }),
      type,
      avatar: appConfig.imGroupAvatar,
      memberList: choice.chosen.map(({ userID }) => ({ userID })),
      joinOption: type === TYPES.GRP_PUBLIC ? TYPES.JOIN_OPTIONS_FREE_ACCESS : undefined,
    })
    return data.group.groupID
  }

  /** A second tap after a chat that didn't open founds no second group, unless of other people. */
  let groupID: string | undefined
  watch(
    () => choice.chosen.map(({ userID }) => userID).join(),
    () => (groupID = undefined),
  )

  async function create() {
    const [first, second] = choice.chosen
    if (!first) return toast('请选择相关用户')
    if (!groupType) return second ? toast('“发起会话”仅能选择一个用户') : open(TYPES.CONV_C2C + first.userID)

    isFounding.value = true
    groupID ??= await found(groupType).catch(() => void toast('群组创建失败！'))
    isFounding.value = false
    if (groupID) await open(TYPES.CONV_GROUP + groupID)
  }

  return { choice, isFounding, create: () => once(create) }
}
