import { pages, push } from '@/shell'
import { useAppStore } from '@/store'

/** Pages that have sent their member to log in. */
const asked = new WeakSet<object>()

/**
 * The gate before everything that needs a member. Logged out, it opens the login page and answers false:
 *
 *     if (!needLogin()) return
 *
 * A page that asks by itself, without a tap, says `once`: else the way back from the login page leads to it again.
 */
export function needLogin({ once = false } = {}): boolean {
  if (useAppStore().isLogin) return true
  const page = pages().at(-1)
  if (page) {
    if (once && asked.has(page)) return false
    asked.add(page)
  }
  if (!page?.route.startsWith('pages/users/login/')) void push('/pages/users/login/index')
  return false
}
