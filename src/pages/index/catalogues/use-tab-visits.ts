import { onMounted, watch } from 'vue'
import { onReshow, usePage } from '@/shell'
import { useAppStore } from '@/store'

export interface Catalogue {
  /** What it shows first of all has come, and isn't empty. */
  isFilled: boolean
  load: () => void
  lastStudy: { value: unknown; run: () => unknown }
}

/**
 * When the tabs beside the first one ask the server: for everything at the first visit and when pulled down, and
 * at each return for what was practised last. Until the member comes by, for nothing.
 */
export function useTabVisits(isCurrent: () => boolean, tab: Catalogue) {
  const page = usePage()
  const store = useAppStore()
  const loadLastStudy = () => store.isLogin && tab.lastStudy.run()

  function visit() {
    if (!isCurrent()) return
    if (!tab.isFilled) tab.load()
    loadLastStudy()
  }
  onMounted(visit)
  watch(isCurrent, visit)
  onReshow(() => isCurrent() && loadLastStudy())
  // The flag itself stays up between two leaves.
  store.$onAction(({ name, args, after }) => {
    if (name === 'setPlayLeave' && args[0]) after(loadLastStudy)
  })

  // The next member practised something else.
  watch(
    () => store.isLogin,
    () => (tab.lastStudy.value = undefined),
  )

  return {
    /** The ring turns for a second; what comes later just appears. */
    refresh() {
      tab.load()
      loadLastStudy()
      return page.wait(1000)
    },
  }
}
