/*
 * Brings a scroll box to an offset or to an element inside it, at once or eased over `ms`.
 */
import { usePage } from './page'
import { stage } from '../stage/stage'

/** Scrolls the page; the window itself never scrolls. */
export function useScrollTo() {
  const page = usePage()
  return (target: { top: number } | { el: Element; offset?: number }, ms = 0) => {
    if (page.scroll) scrollElement(page.scroll, target, ms)
  }
}

/** The move that each box is in: a later one takes over. */
const moves = new WeakMap<HTMLElement, object>()

export function scrollElement(
  box: HTMLElement,
  target: { top: number } | { el: Element; offset?: number },
  ms = 0,
) {
  const from = box.scrollTop
  // Measured in the stage's own lengths: scrolled to 200, with the element 300 below the box's top
  // and an offset of 50, it goes to 450.
  const to =
    'top' in target
      ? target.top
      : from + stage.rect(target.el).top - stage.rect(box).top - (target.offset ?? 0)
  // Even an instant move registers, so an animation still running stops at its next frame.
  const move = {}
  moves.set(box, move)
  if (!ms) {
    box.scrollTop = to
    return
  }
  const started = performance.now()
  function step(now: number) {
    if (moves.get(box) !== move) return
    const part = Math.min(1, (now - started) / ms)
    // Fast first, then slowing: half the time covers three quarters of the way.
    box.scrollTop = from + (to - from) * (1 - (1 - part) ** 2)
    if (part < 1) requestAnimationFrame(step)
  }
  requestAnimationFrame(step)
}
