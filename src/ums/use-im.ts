import { appConfig } from '@/config/app'
import { $TUIKit } from '@/platform/im'
import { useTimStore } from '@/store'
import { memberRequest } from './member-request'

/** Who is logged in to chat or on the way there; empty for nobody. */
let chatUser = ''

async function login(userID: string) {
  const { user_sig } = await memberRequest.get<{ user_sig: string }>(appConfig.imUserSigPath, {
    disableAutoError: true,
  })
  if (chatUser !== userID) return
  await $TUIKit.login({ userID, userSig: user_sig })
  if (chatUser !== userID) return
  const tim = useTimStore()
  tim.setLoginStatus(true)
  tim.setUserInfo({ userID })
}

/** The member's own login to chat. The server signs it; without a path to ask, chat stays signed out. */
export function useIm() {
  return {
    /** Nobody waits for it. A failure leaves chat signed out until it is asked for again. */
    loginIm({ userId }: { userId: number | string }) {
      const userID = String(userId)
      if (!appConfig.imUserSigPath || chatUser === userID) return
      chatUser = userID
      login(userID).catch(() => {
        if (chatUser === userID) chatUser = ''
      })
    },
    /** The conversations leave the phone at once, whatever the chat service answers. */
    async logoutIm() {
      chatUser = ''
      useTimStore().$reset()
      await $TUIKit.logout()
      return true
    },
  }
}
