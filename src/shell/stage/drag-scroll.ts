import { stage } from './stage'

interface Way {
  x: number
  y: number
}

const names = {
  x: { start: 'scrollLeft', length: 'scrollWidth', room: 'clientWidth', overflow: 'overflowX' },
  y: { start: 'scrollTop', length: 'scrollHeight', room: 'clientHeight', overflow: 'overflowY' },
} as const

/** As a browser finds it under a finger: the next one up that can still go this way, if all below leave the way to it. */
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

/** Takes over a drag that began at `target`, as a browser does a finger's. Undefined: nothing scrolls that way. */
export function dragScroll(target: Element, { x, y }: Way) {
  const axis = Math.abs(x) > Math.abs(y) ? 'x' : 'y'
  const box = findScroller(target, axis, axis === 'x' ? x : y)
  if (!box) return undefined
  const { start } = names[axis]
  const from = box[start]
  // Whoever followed the finger up to here hears that it is gone, and no text is marked on the way.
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
