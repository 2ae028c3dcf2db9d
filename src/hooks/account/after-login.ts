import { watch } from 'vue'
import { onReshow } from '@/shell'
import { useAppStore } from '@/store'

/**
 * For what only members get, and a page that was opened without a login, or lost it, must ask again. Runs when the page
 * is back in view: until then the login may lead elsewhere.
 */
export function afterLogin(fn: () => unknown) {
  const store = useAppStore()
  let isDue = false
  watch(
    () => store.isLogin,
    (isLogin) => (isDue = isLogin),
  )
  onReshow(() => {
    if (isDue) void fn()
    isDue = false
  })
}
