import { useEventListener } from '@vueuse/core'
import { ref, type Ref } from 'vue'
import { stage } from '@/shell'

/** How far a finger moves, in px, before its direction counts, and before it has turned a page. */
const slack = 8
const enough = 60

/**
 * Follows a finger that moves sideways, and turns the page when it has gone far enough. Moves up and down are left
 * to the browser, as are those on parts that scroll sideways themselves: it takes the finger over and ends ours.
 * The element needs `touch-action: pan-y` for that.
 */
export function useSideSwipe(
  el: Ref<HTMLElement | null>,
  options: {
    /** Whether there is a page on that side: 1 right, -1 left. Without one the page gives way a little. */
    has: (side: 1 | -1) => boolean
    turn: (side: 1 | -1) => void
    start: () => void
  },
) {
  /** How far the page has followed, in px; null while nothing drags it. */
  const moved = ref<number | null>(null)
  let from: { x: number; y: number } | null = null

  useEventListener(el, 'pointerdown', (event: PointerEvent) => {
    from = event.isPrimary && event.button === 0 ? stage.toLocal(event) : null
  })

  useEventListener(el, 'pointermove', (event: PointerEvent) => {
    if (!from) return
    const at = stage.toLocal(event)
    const across = at.x - from.x
    const along = Math.abs(at.y - from.y)
    if (moved.value === null) {
      if (Math.max(Math.abs(across), along) < slack) return
      if (along > Math.abs(across)) return void (from = null)
      el.value?.setPointerCapture(event.pointerId)
      options.start()
    }
    moved.value = options.has(across < 0 ? 1 : -1) ? across : across / 4
  })

  useEventListener(el, ['pointerup', 'pointercancel'], (event: PointerEvent) => {
    const across = moved.value ?? 0
    const side = across < 0 ? 1 : -1
    from = moved.value = null
    if (event.type === 'pointerup' && Math.abs(across) > enough && options.has(side)) options.turn(side)
  })
  return moved
}
