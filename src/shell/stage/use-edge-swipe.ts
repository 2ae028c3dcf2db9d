/*
 * Remembers where a touch began and judges the whole way when it ends. Both points are in the
 * content as it is turned, so the edge is the left one of what is read.
 */
import { useEventListener } from '@vueuse/core'
import type { Ref } from 'vue'
import { pressBack } from '../navigation/navigation'
import { topPage } from '../navigation/stack'
import { stage } from './stage'

/** A swipe that begins at the left edge is the phone's back press. */
export function useEdgeSwipe(el: Ref<HTMLElement | null>) {
  let from: { x: number; y: number } | null = null
  useEventListener(
    el,
    'touchstart',
    ({ touches: [touch] }: TouchEvent) => {
      const at = stage.toLocal(touch!)
      from = at.x < 20 && !topPage.value?.options.noSwipe ? at : null
    },
    { passive: true },
  )
  useEventListener(
    el,
    'touchend',
    ({ changedTouches: [touch] }: TouchEvent) => {
      if (!from) return
      const at = stage.toLocal(touch!)
      // From x 10, ending at 95 goes back, but ending at 90 is exactly 80 and does nothing.
      if (at.x - from.x > 80 && Math.abs(at.y - from.y) < 60) void pressBack('system')
      from = null
    },
    { passive: true },
  )
}
