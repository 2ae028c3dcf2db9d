import '@vant/touch-emulator'
import { pressBack } from '../navigation/navigation'
import { dragScroll } from './drag-scroll'
import { stage } from './stage'

const inPhone = ({ target }: Event) => target instanceof Element && target.closest('.stage') !== null
const isField = (target: EventTarget | null) =>
  target instanceof Element && target.closest('input, textarea, [contenteditable]') !== null

/** The phone in its frame is held with a mouse: it drags as a finger does, and a drag is no tap. */
let from: { x: number; y: number; target: Element } | null = null
let dragged = false
let scrolling: ReturnType<typeof dragScroll>
let touch: Event | null = null

function letGo() {
  scrolling?.end()
  scrolling = undefined
  from = null
}

addEventListener(
  'mousedown',
  (event) => {
    letGo()
    dragged = false
    if (inPhone(event)) from = { x: event.clientX, y: event.clientY, target: event.target as Element }
  },
  true,
)
addEventListener(
  'mouseup',
  () => {
    letGo()
    // The click that ends a drag comes at once. A later one is meant, be it by a key.
    setTimeout(() => (dragged = false))
  },
  true,
)
// A menu of the system keeps the button's release to itself: told here, before the mouse that moves on drags anything.
addEventListener(
  'pointermove',
  ({ buttons, clientX, clientY }) => {
    if (from && !buttons) document.dispatchEvent(new MouseEvent('mouseup', { clientX, clientY }))
  },
  true,
)

addEventListener('touchmove', (event) => (touch = event), true)
// Heard after the touch that the emulator makes of it: a control that keeps that for itself keeps the page still.
addEventListener(
  'mousemove',
  ({ clientX, clientY }) => {
    if (!from) return
    const { framed, scale } = stage.view
    const way = { x: (clientX - from.x) / scale, y: (clientY - from.y) / scale }
    if (!dragged && Math.hypot(way.x, way.y) > 10) {
      dragged = true
      if (framed && !isField(from.target) && !touch?.defaultPrevented)
        scrolling = dragScroll(from.target, way)
    }
    scrolling?.move(way)
  },
  true,
)

addEventListener(
  'click',
  (event) => {
    if (!dragged || !inPhone(event) || isField(event.target)) return
    event.stopPropagation()
    event.preventDefault()
  },
  true,
)

/** What a finger opens, a keyboard opens too. Cards hold buttons of their own, and so can't be real links. */
addEventListener('keydown', ({ key, target }) => {
  if (key === 'Tab') {
    for (const link of document.querySelectorAll<HTMLElement>('.stage [role=link]')) link.tabIndex = 0
  } else if (key === 'Enter' && target instanceof HTMLElement && target.role === 'link') target.click()
})

/** The phone's back button. While somebody types Chinese, the key belongs to the word. */
addEventListener('keydown', (event) => {
  if (event.key !== 'Escape' || event.isComposing || event.defaultPrevented) return
  if (inPhone(event) || !isField(event.target)) void pressBack('system')
})

addEventListener('dragstart', (event) => inPhone(event) && event.preventDefault())
