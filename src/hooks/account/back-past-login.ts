import { homeRoute } from '@/config/tab-bar'
import { back, loginPages, pages, push, relaunch } from '@/shell'
import { ums } from '@/ums'

/**
 * Closes the pages of the login on top at once, whichever way the member came: they are back where they were. Who has
 * gone on to another page stays there.
 */
export async function backPastLogin() {
  const count = [...pages()].reverse().findIndex(({ route }) => !loginPages.test(route))
  if (count > 0) await back(count)
  else if (count < 0) await relaunch(homeRoute)
}

/** The end of every login. A new member gives a picture and a name first, `delta` pages away from where they were. */
export async function leaveLogin({ delta }: { delta: number }) {
  if (ums.authService.isFirstLogin) await push('/pages/users/register_info/index', { delta })
  else await backPastLogin()
}
