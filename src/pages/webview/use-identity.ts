import { isOnTop, onReshow, push, usePage } from '@/shell'
import { useAppStore } from '@/store'
import { ums } from '@/ums'

/** Tells the page who the member is: at once, or after a login, when they come back. */
export function useIdentity(tellPage: (identity: object) => void) {
  const page = usePage()
  const store = useAppStore()
  let isWaiting = false

  async function tell(jump: unknown) {
    // A session may turn out to have ended.
    const token = await ums.freshToken()
    isWaiting = !store.isLogin
    if (isWaiting) return
    const { contact, id } = store.userInfo
    tellPage({ token, mobile: contact, member_id: id, jump })
  }

  onReshow(() => {
    if (isWaiting) void tell(false)
  })

  return async function answerIdentity({ jump = false, autoLogin }: { jump?: unknown; autoLogin: boolean }) {
    await tell(jump)
    if (isWaiting && autoLogin && isOnTop(page)) await push('/pages/users/login/index')
  }
}
