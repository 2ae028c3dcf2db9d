import { computed, shallowReactive, watchEffect } from 'vue'
import { livingPages, topPage } from '../navigation/stack'
import type { Turn } from '../page/page'
import { isRoomy, phone } from '../phone'

const view = shallowReactive({
  el: null as HTMLElement | null,
  /** On a wide screen the phone stands in a frame, with a panel beside it. */
  framed: false,
  /** What the window leaves for the phone, and how the member holds it. */
  scale: 1,
  held: 0 as Turn,
  /** How far iOS has pushed the window up to make room for its keyboard. */
  top: 0,
})

/** The turn of what is on screen now: toasts, dialogs and popups follow it. */
const turn = computed<Turn>(() => (topPage.value?.landscape ? 90 : (topPage.value?.full ?? 0)))

/**
 * Turned content is read upright: in the frame the phone itself is turned, and on a phone that lies on its
 * side it doesn't matter which side that is.
 */
const heldTurn = computed<Turn>(() =>
  view.framed || (view.held && turn.value) ? ((-turn.value || 0) as Turn) : view.held,
)

const isTyping = () => document.activeElement?.matches('input, textarea, [contenteditable]')
let lastWidth = 0

function measure() {
  const { innerWidth: width, innerHeight: height } = window
  view.framed = !phone.isPackage && isRoomy()
  if (view.framed) {
    Object.assign(phone, { screenWidth: 390, screenHeight: 844, keyboardHeight: 0 })
    const sideways = heldTurn.value !== 0
    const [needsWidth, needsHeight] = sideways ? [844, 390] : [390, 844]
    view.scale = Math.min(1, (height - 32) / needsHeight, (width - 320) / needsWidth)
    return
  }
  // A phone lying on its side keeps the app upright, as a locked phone does: only turned pages read well then.
  // The keyboard takes height alone: only another width means that the phone was turned.
  const isSameWidth = width === lastWidth
  const sideways = isSameWidth ? view.held !== 0 : width > height && height < 500
  lastWidth = width
  const side = screen.orientation?.angle === 270 ? 90 : -90
  view.held = sideways ? side : 0
  view.scale = 1
  const hasKeyboard = isSameWidth && isTyping() && !sideways
  // On iOS the window keeps its height: only the part of it that shows gets lower, as it does with a zoom.
  const shown = window.visualViewport
  const shownHeight = shown ? Math.round(shown.height * shown.scale) : height
  const free = hasKeyboard ? Math.min(height, shownHeight) : height
  const keyboardHeight = hasKeyboard ? Math.max(0, Math.max(phone.screenHeight, height) - free) : 0
  Object.assign(phone, {
    screenWidth: sideways ? height : width,
    screenHeight: sideways ? width : free + keyboardHeight,
    keyboardHeight,
  })
  view.top = keyboardHeight && shown?.scale === 1 ? shown.offsetTop : 0
}

export function startStage(el: HTMLElement) {
  view.el = el
  addEventListener('resize', measure)
  window.visualViewport?.addEventListener('resize', measure)
  window.visualViewport?.addEventListener('scroll', measure)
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
  const { screenWidth: width, windowHeight: height } = phone
  return turn.value ? { width: height, height: width } : { width, height }
}

/** The page that an element stands in. */
const pageOf = (el: Element) =>
  livingPages.value.find(({ scroll, layer }) => scroll?.contains(el) || layer?.contains(el))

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
   * Lays an element over the whole page, below its popups and all notices. A direction turns an upright stage; in
   * a landscape one it adds nothing. Returns a function that ends it.
   */
  fullScreen(el: HTMLElement, { direction = 0 }: { direction?: Turn } = {}): () => void {
    const page = pageOf(el)
    if (!page) throw new Error('fullScreen: not inside a page')
    // A page's layer is turned as a whole, and what stands in it with it.
    const root = page.layer?.contains(el) ? page.layer : null
    const between: HTMLElement[] = []
    for (let up = el.parentElement; up && up !== root && !up.matches('.page'); up = up.parentElement) {
      between.push(up)
    }
    // Attributes, since a drawing of the page would set its classes anew.
    between.forEach((up) => (up.dataset.stage = 'between'))
    el.dataset.stage = 'full'
    page.full = direction
    const stopTurning = watchEffect(() => {
      el.dataset.turn = String(root || page.landscape ? 0 : direction)
    })
    const unlock = page.lockScroll()
    return () => {
      stopTurning()
      unlock()
      page.full = null
      delete el.dataset.turn
      for (const marked of [el, ...between]) delete marked.dataset.stage
    }
  },
}

/** A length in the design's own unit: 750 of them are the width of the upright stage. */
export function rpx(length: number | string): string {
  return `calc(${parseFloat(String(length)) || 0} * var(--rpx))`
}
