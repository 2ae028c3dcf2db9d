import { appConfig } from '@/config/app'
import { $TUIKit } from '@/platform/im'
import { useTimStore } from '@/store'
import { memberRequest } from './member-request'

/** Every login and logout is another one; an overtaken one changes nothing more. */
let latest = 0

async function login(userID: string) {
  const mine = ++latest
  const { user_sig } = await memberRequest.get<{ user_sig: string }>(appConfig.imUserSigPath, {
    disableAutoError: true,
  })
  if (mine !== latest) return
  await $TUIKit.login({ userID, userSig: user_sig })
  if (mine !== latest) return
  const tim = useTimStore()
  tim.setLoginStatus(true)
  tim.setUserInfo({ userID })
}

/** The member's own login to chat. The server signs it; without a path to ask, chat stays signed out. */
export function useIm() {
  return {
    /** Nobody waits for it, and a failure leaves chat signed out until the next try. */
    loginIm({ userId }: { userId: number | string }) {
      if (appConfig.imUserSigPath) login(String(userId)).catch(() => {})
    },
    /** The conversations leave the phone at once, whatever the chat service answers. */
    async logoutIm() {
      latest++
      useTimStore().$reset()
      await $TUIKit.logout()
      return true
    },
  }
}
