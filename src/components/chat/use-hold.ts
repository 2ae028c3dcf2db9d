import { onLongPress, useEventListener } from '@vueuse/core'
import { computed } from 'vue'

/**
 * Hears of a long press, or a right click, on any element with `data-hold` in a list. One listener serves the whole
 * list, however long it is.
 */
export function useHold(list: () => HTMLElement | null | undefined, onHold: (held: HTMLElement) => void) {
  let wasHeld = false

  function hold(event: Event) {
    const held = (event.target as Element).closest<HTMLElement>('[data-hold]')
    if (!held) return
    event.preventDefault()
    wasHeld = true
    onHold(held)
  }

  onLongPress(computed(list), hold)
  useEventListener(list, 'contextmenu', hold)
  useEventListener(document, ['pointerdown', 'keydown'], () => (wasHeld = false), { capture: true })
  // The lifting of the finger that held is no tap.
  useEventListener(list, 'click', (event) => wasHeld && event.stopPropagation(), { capture: true })
}
