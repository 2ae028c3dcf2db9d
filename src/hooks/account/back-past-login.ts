import { homeRoute } from '@/config/tab-bar'
import { back, pages, push, relaunch } from '@/shell'
import { ums } from '@/ums'

/** Every page that a login can lead through. */
const loginPages = /^pages\/users\/(login|register|register_info|wechat_bind_phone)\//

/** Closes all pages of the login at once, whichever way the member came: they are back where they were. */
export async function backPastLogin() {
  const first = pages().findIndex(({ route }) => loginPages.test(route))
  if (first > 0) await back(pages().length - first)
  else await relaunch(homeRoute)
}

/** The end of every login. A new member gives a picture and a name first, `delta` pages away from where they were. */
export async function leaveLogin({ delta }: { delta: number }) {
  if (ums.authService.isFirstLogin) await push('/pages/users/register_info/index', { delta })
  else await backPastLogin()
}
