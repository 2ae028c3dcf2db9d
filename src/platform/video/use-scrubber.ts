import { ref, type Ref } from 'vue'
import { stage } from '@/shell'

/** Where a bar stands in the stage, in px. */
export interface Bar {
  left: number
  width: number
}

interface ScrubberOptions {
  max: () => number
  /** The share of the bar that a finger at `x` means. As a rule it is the place under the finger. */
  shareAt?: (x: number, bar: Bar) => number
  onMove?: () => void
  onRelease: (value: number) => void
}

/**
 * A finger on a progress bar. Its place comes from the stage, so the bar follows it however that is turned.
 * `events` belong on the track.
 */
export function useScrubber(
  track: Ref<HTMLElement | null>,
  { shareAt = (x, { left, width }) => (x - left) / width, ...options }: ScrubberOptions,
) {
  /** The value under the finger; null while there is none. */
  const held = ref<number | null>(null)

  function follow(event: PointerEvent) {
    const share = shareAt(stage.toLocal(event).x, stage.rect(track.value!))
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
