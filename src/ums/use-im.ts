import { computed, shallowRef } from 'vue'
import { appConfig } from '@/config/app'
import { $TIM, $TUIKit } from '@/platform/chat/im'
import { useTimStore, type UserInfo } from '@/store'
import { sized } from '@/utils/pictures'
import { memberRequest } from './member-request'

/** Who is logged in to chat or on the way there; empty for nobody. */
let chatUser = ''
/** The member's own login, while it is on its way. */
const loggingIn = shallowRef<Promise<void>>()
/** A live class has logged the member in under its own name for them. */
let isInRoom = false

async function askSignature() {
  const { user_sig } = await memberRequest.get<{ user_sig: string }>(appConfig.imUserSigPath, {
    disableAutoError: true,
  })
  return user_sig
}

async function login(userID: string, signature: () => Promise<string>) {
  chatUser = userID
  try {
    const userSig = await signature()
    if (chatUser !== userID) return
    await $TUIKit.login({ userID, userSig })
    if (chatUser !== userID) return
    const tim = useTimStore()
    tim.setLoginStatus(true)
    tim.setUserInfo({ userID })
  } catch (error) {
    if (chatUser === userID) chatUser = ''
    throw error
  }
}

/** The names of the studio's own groups, in the order of `imGroups`. */
const groupNames = ['专注熬汤精进', '正位理疗修复', '爆汗活力流', '晨曦微光点点亮', '安住当下阴瑜伽']

/** The member's own login to chat. The server signs it; without a path to ask, chat stays signed out. */
export function useIm() {
  return {
    /** Runs in the background. A failure leaves chat signed out until the next call. */
    loginIm({ userId }: { userId: number | string }) {
      const userID = String(userId)
      if (!appConfig.imUserSigPath || chatUser === userID || isInRoom) return
      const attempt = login(userID, askSignature).catch(() => {})
      loggingIn.value = attempt
      void attempt.then(() => loggingIn.value === attempt && (loggingIn.value = undefined))
    },
    isLoggingIn: computed(() => !!loggingIn.value),
    /** For pages that a link may open before chat is in. */
    loginSettled: async () => loggingIn.value,
    /** A live class names its members itself, and signs for the name. */
    loginToRoom({ user_id, user_sig }: { user_id: string; user_sig: string }) {
      isInRoom = true
      return login(user_id, async () => user_sig)
    },
    /** Until then the own login waits: a reloaded room would lose its chat to the session that is being restored. */
    leaveRoom() {
      isInRoom = false
    },
    /** The conversations leave the phone at once, whatever the chat service answers. */
    async logoutIm() {
      const wasIn = chatUser
      chatUser = ''
      isInRoom = false
      useTimStore().$reset()
      if (wasIn) await $TUIKit.logout()
      return true
    },
    /** What others in a chat see of the member. */
    updateMyProfile: ({ nickname, name, uid, id, avatar }: UserInfo) =>
      $TUIKit.updateMyProfile({
        nick: nickname || name || String(uid || id),
        avatar: sized(avatar, 200, 200),
        gender: $TIM.TYPES.GENDER_MALE,
        allowType: $TIM.TYPES.ALLOW_TYPE_ALLOW_ANY,
      }),
    /** Into the studio's own groups, as far as they let the member in. */
    async joinGroup() {
      const type = $TIM.TYPES.GRP_PUBLIC
      await Promise.allSettled(appConfig.imGroups.map((groupID) => $TUIKit.joinGroup({ groupID, type })))
    },
    /** Names and pictures for the studio's own groups. */
    updateGroupProfile: () =>
      Promise.all(
        appConfig.imGroups.map((groupID, index) =>
          $TUIKit.updateGroupProfile({ groupID, name: groupNames[index], avatar: appConfig.imGroupAvatar }),
        ),
      ),
  }
}
