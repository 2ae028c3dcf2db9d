import { watch, type Ref } from 'vue'
import { homeRoute } from '@/config/tab-bar'
import { back, isOnTop, loginPages, onHide, onShow, pages, push, relaunch, usePage } from '@/shell'
import { useAppStore } from '@/store'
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

/**
 * Leads on from a login page when the member gets in without its doing: by an earlier try, given up and begun again,
 * that is answered only now, or from the panel beside the phone.
 */
export function useLateLogin(busy: Ref<boolean>, { delta }: { delta: number }) {
  const page = usePage()
  const store = useAppStore()
  const isWaiting = () => !busy.value && isOnTop(page)
  watch(
    () => store.isLogin,
    (isLogin) => isLogin && isWaiting() && void leaveLogin({ delta }),
    { flush: 'sync' },
  )

  // A link led on from here, and they logged in above it: nothing is left to do on the way back.
  // A page that was opened over a session which still stands goes on waiting.
  let wasLeftLoggedOut = false
  onHide(() => (wasLeftLoggedOut = !store.isLogin))
  onShow(() => {
    if (wasLeftLoggedOut && store.isLogin && !busy.value) void backPastLogin()
    wasLeftLoggedOut = false
  })
}
