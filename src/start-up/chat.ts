import { $TIM, $TUIKit, tim_sdk_ready } from '@/platform/chat/im'
import { dialog, relaunch } from '@/shell'
import { useAppStore, useTimStore } from '@/store'
import { ums } from '@/ums'

/** Chat tells when it is ready, and when the member has logged in on another phone. */
export function followChat() {
  $TUIKit.on($TIM.EVENT.SDK_READY, () => (tim_sdk_ready.value = true))
  $TUIKit.on($TIM.EVENT.KICKED_OUT, onKickedOut)
}

async function onKickedOut() {
  tim_sdk_ready.value = false
  useTimStore().setLoginStatus(false)
  if (!useAppStore().isLogin) return
  await ums.authService.logout()
  await dialog({ content: '在其他地方登录，请重新登录', cancel: false })
  await relaunch('/pages/users/login/index')
}
