import { stage } from './stage'

interface Way {
  x: number
  y: number
}

const names = {
  x: { start: 'scrollLeft', length: 'scrollWidth', room: 'clientWidth', overflow: 'overflowX' },
  y: { start: 'scrollTop', length: 'scrollHeight', room: 'clientHeight', overflow: 'overflowY' },
} as const

/**
 * What a finger would scroll here: the nearest box around `target` that can still move this way. None when a
 * `touch-action` on the way up forbids it.
 */
function findScroller(target: Element, axis: 'x' | 'y', way: number) {
  const { start, length, room, overflow } = names[axis]
  for (let box: Element | null = target; box && !box.matches('.stage'); box = box.parentElement) {
    const style = getComputedStyle(box)
    if (!/auto|manipulation/.test(style.touchAction) && !style.touchAction.includes(`pan-${axis}`))
      return null
    const left = way > 0 ? box[start] : box[length] - box[room] - box[start]
    if (/auto|scroll/.test(style[overflow]) && left >= 1) return box as HTMLElement
  }
  return null
}

/** Lets a mouse scroll by dragging, as a finger does. Undefined when nothing around `target` scrolls that way. */
export function dragScroll(target: Element, { x, y }: Way) {
  const axis = Math.abs(x) > Math.abs(y) ? 'x' : 'y'
  const box = findScroller(target, axis, axis === 'x' ? x : y)
  if (!box) return undefined
  const { start } = names[axis]
  const from = box[start]
  // As with a finger: what followed the drag so far is told that it is over, and no text gets selected.
  target.dispatchEvent(new PointerEvent('pointercancel', { bubbles: true, pointerId: 1 }))
  getSelection()?.removeAllRanges()
  const { style } = stage.view.el!
  style.userSelect = 'none'
  box.style.scrollSnapType = 'none'
  return {
    move: (way: Way) => void (box[start] = from - way[axis]),
    end() {
      style.userSelect = box.style.scrollSnapType = ''
    },
  }
}
