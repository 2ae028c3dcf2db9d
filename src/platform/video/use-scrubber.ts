import { ref, type Ref } from 'vue'
import { stage } from '@/shell'

/**
 * A finger on a progress bar. Its place comes from the stage, so the bar follows it however that is turned.
 * `events` belong on the track.
 */
export function useScrubber(
  track: Ref<HTMLElement | null>,
  options: { max: () => number; onMove?: () => void; onRelease: (value: number) => void },
) {
  /** The value under the finger; null while there is none. */
  const held = ref<number | null>(null)

  function follow(event: PointerEvent) {
    const { left, width } = stage.rect(track.value!)
    const share = (stage.toLocal(event).x - left) / width
    held.value = Math.min(1, Math.max(0, share)) * options.max()
    options.onMove?.()
  }

  const events = {
    pointerdown(event: PointerEvent) {
      if (!options.max()) return
      track.value!.setPointerCapture(event.pointerId)
      follow(event)
    },
    pointermove(event: PointerEvent) {
      if (held.value !== null) follow(event)
    },
    pointerup() {
      if (held.value !== null) options.onRelease(held.value)
      held.value = null
    },
    pointercancel: () => (held.value = null),
  }
  return { held, events }
}
