import { computed, defineComponent, h, ref, setTransitionHooks, type TransitionHooks } from 'vue'
import { livingPages, navigation, slideTime } from './stack'
import PageFrame from '../page/PageFrame.vue'

const calm = () => matchMedia('(prefers-reduced-motion: reduce)').matches

/** Draws every living page in an order that never changes, so that covered ones keep their scroll position. */
export default defineComponent({
  name: 'PageStack',
  setup() {
    /** A page slides in: the one below is still seen. */
    const arriving = ref(false)

    function slide(el: Element, entering: boolean, done: () => void) {
      const popup = el.classList.contains('is-popup')
      if (calm() || navigation.motion !== (entering ? 'push' : 'back')) return done()
      const away = popup ? { opacity: 0 } : { translate: '100%' }
      const home = popup ? { opacity: 1 } : { translate: '0' }
      const move = el.animate(entering ? [away, home] : [home, away], {
        duration: popup ? 200 : slideTime,
        easing: 'cubic-bezier(.3, .7, .2, 1)',
        fill: entering ? 'none' : 'forwards',
      })
      move.onfinish = move.oncancel = done
    }

    // A page's component is unmounted at once; only its picture stays until it has slid away.
    const motion: TransitionHooks = {
      mode: 'default',
      persisted: false,
      beforeEnter: () => void (arriving.value = navigation.motion === 'push'),
      enter: (el) => slide(el as Element, true, () => (arriving.value = false)),
      leave(el, remove) {
        const picture = el as unknown as HTMLElement
        picture.inert = true
        slide(picture, false, remove)
      },
      clone: () => motion,
    }

    /** The lowest page that can be seen: below popups, and below a page that still slides in. */
    const lowest = computed(() => {
      const { stack } = navigation
      let index = stack.length - 1
      while (index > 0 && stack[index]!.options.popup) index--
      return arriving.value ? Math.max(0, index - 1) : index
    })

    return () =>
      livingPages.value.map((page) => {
        const index = navigation.stack.indexOf(page)
        const node = h(PageFrame, { key: page.key, page, index, covered: index < lowest.value })
        setTransitionHooks(node, motion)
        return node
      })
  },
})
