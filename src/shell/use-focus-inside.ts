import { nextTick, watch } from 'vue'

/**
 * The keyboard's focus goes into what has to be answered first, and back to where it was when nothing is `open` any
 * more. `el` takes it, unless something within has it already.
 */
export function useFocusInside(open: () => unknown, el: () => HTMLElement | null | undefined) {
  let before: Element | null = null
  watch(
    open,
    async (now, past) => {
      if (now && !past) before = document.activeElement
      await nextTick()
      const target = now ? el() : before
      if (target instanceof HTMLElement && !target.contains(document.activeElement)) {
        target.focus({ preventScroll: true })
      }
    },
    { immediate: true },
  )
}
