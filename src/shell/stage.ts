import { computed, shallowReactive, watchEffect } from 'vue'
import { topPage } from './navigation'
import { phone } from './phone'

/** Degrees by which content is turned in the upright phone. */
export type Turn = 0 | 90 | -90

const view = shallowReactive({
  el: null as HTMLElement | null,
  /** On a wide screen the phone stands in a frame, with a panel beside it. */
  framed: false,
  /** What the window leaves for the phone, and how the member holds it. */
  scale: 1,
  held: 0 as Turn,
  full: null as { el: HTMLElement; turn: Turn } | null,
})

/** The turn of what is on screen now: toasts, dialogs and popups follow it. */
const turn = computed<Turn>(() => view.full?.turn || (topPage.value?.landscape ? 90 : 0))

/** In the frame the phone itself is turned, so that one needn't tilt the head. */
const heldTurn = computed<Turn>(() => (view.framed ? ((-turn.value || 0) as Turn) : view.held))

function measure() {
  const { innerWidth: width, innerHeight: height } = window
  view.framed = width >= 600 && height >= 500
  if (view.framed) {
    Object.assign(phone, { screenWidth: 390, screenHeight: 844 })
    const sideways = heldTurn.value !== 0
    const [needsWidth, needsHeight] = sideways ? [844, 390] : [390, 844]
    view.scale = Math.min(1, (height - 32) / needsHeight, (width - 320) / needsWidth)
    return
  }
  // A phone lying on its side keeps the app upright, as a locked phone does: only turned pages read well then.
  const sideways = width > height && height < 500
  view.held = !sideways ? 0 : screen.orientation?.angle === 270 ? 90 : -90
  view.scale = 1
  Object.assign(phone, { screenWidth: sideways ? height : width, screenHeight: sideways ? width : height })
}

export function startStage(el: HTMLElement) {
  view.el = el
  addEventListener('resize', measure)
  watchEffect(measure)
}

/** From the browser's window to the content as it is turned now. */
function toContent(x: number, y: number) {
  const box = view.el!.getBoundingClientRect()
  const angle = (-(heldTurn.value + turn.value) * Math.PI) / 180
  const dx = (x - box.left - box.width / 2) / view.scale
  const dy = (y - box.top - box.height / 2) / view.scale
  const { width, height } = contentSize()
  return {
    x: dx * Math.cos(angle) - dy * Math.sin(angle) + width / 2,
    y: dx * Math.sin(angle) + dy * Math.cos(angle) + height / 2,
  }
}

function contentSize() {
  const { screenWidth, screenHeight } = phone
  return turn.value
    ? { width: screenHeight, height: screenWidth }
    : { width: screenWidth, height: screenHeight }
}

const fullClass = 'stage-full'
const unboundClass = 'stage-unbound'

export const stage = {
  view: view as Readonly<typeof view>,
  turn,
  heldTurn,

  /** Where a pointer is, in the content as it is turned. */
  toLocal(event: { clientX: number; clientY: number }) {
    return toContent(event.clientX, event.clientY)
  },

  /** Where an element stands in the stage, not in the browser's window. */
  rect(el: Element): DOMRect {
    const box = el.getBoundingClientRect()
    const a = toContent(box.left, box.top)
    const b = toContent(box.right, box.bottom)
    return new DOMRect(Math.min(a.x, b.x), Math.min(a.y, b.y), Math.abs(a.x - b.x), Math.abs(a.y - b.y))
  },

  /**
   * Lays an element over the whole stage, below popups, dialogs and toasts. A direction turns an upright
   * stage; in a landscape one it adds nothing. Answers the way out.
   */
  fullScreen(el: HTMLElement, { direction = 0 }: { direction?: Turn } = {}): () => void {
    const before = view.full
    const unbound: Element[] = []
    for (let up = el.parentElement; up && !up.matches('.page'); up = up.parentElement) unbound.push(up)
    unbound.forEach((up) => up.classList.add(unboundClass))
    el.classList.add(fullClass)
    const mine = { el, turn: topPage.value?.landscape ? (90 as Turn) : direction }
    el.dataset.turn = topPage.value?.landscape ? '0' : String(direction)
    view.full = mine
    return () => {
      el.classList.remove(fullClass)
      delete el.dataset.turn
      unbound.forEach((up) => up.classList.remove(unboundClass))
      if (view.full === mine) view.full = before
    }
  },
}

/** A length in the design's own unit: 750 of them are the width of the upright stage. */
export function rpx(length: number | string): string {
  return `calc(${parseFloat(String(length)) || 0} * var(--rpx))`
}
