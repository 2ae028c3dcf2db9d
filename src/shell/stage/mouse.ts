import '@vant/touch-emulator'
import { pressBack } from '../navigation/navigation'

/** The phone in its frame is held with a mouse: it drags as a finger does, and a drag is no tap. */
let from: { x: number; y: number } | null = null
let dragged = false

const inPhone = (event: Event) => event.target instanceof Element && event.target.closest('.stage') !== null
const isField = (event: Event) =>
  event.target instanceof Element && event.target.closest('input, textarea, [contenteditable]') !== null

addEventListener(
  'mousedown',
  ({ clientX: x, clientY: y }) => {
    from = { x, y }
    dragged = false
  },
  true,
)
addEventListener(
  'mouseup',
  ({ clientX, clientY }) => {
    dragged = from !== null && Math.hypot(clientX - from.x, clientY - from.y) > 10
    from = null
  },
  true,
)
addEventListener(
  'click',
  (event) => {
    if (!dragged || !inPhone(event) || isField(event)) return
    event.stopPropagation()
    event.preventDefault()
  },
  true,
)

/** The phone's back button. While somebody types Chinese, the key belongs to the word. */
addEventListener('keydown', (event) => {
  if (event.key !== 'Escape' || event.isComposing || event.defaultPrevented) return
  if (inPhone(event) || !isField(event)) void pressBack('system')
})

addEventListener('dragstart', (event) => inPhone(event) && event.preventDefault())
