import { computed, nextTick, shallowReactive } from 'vue'
import { endPage, tellAll, type Page } from '../page/page'

const state = shallowReactive({
  /** Bottom first: the pages that the member went through. The first may be a tab page. */
  stack: [] as Page[],
  /** Tab pages that were opened before and live on unseen. */
  idleTabs: [] as Page[],
  /** How the last change looks: pushed pages slide in, closed ones out, everything else is cut. */
  motion: 'none' as 'push' | 'back' | 'none',
  /** While pages slide they take no touches: the second of two taps would meet whatever came under the finger. */
  sliding: false,
  foreground: true,
})

/** All living pages in the order in which they were made, so that no change of the stack moves them in the document. */
export const livingPages = computed(() => [...state.idleTabs, ...state.stack].sort((a, b) => a.key - b.key))
export const topPage = computed(() => state.stack.at(-1))
export const navigation: Readonly<typeof state> = state

interface OpenPage {
  key: number
  route: string
  query: Page['query']
  exposed: unknown
  isTouched: Page['isTouched']
  /** Runs when the page leaves the stack. */
  onGone: Page['onGone']
}

/** Bottom first; routes without leading slash. */
export const pages = (): readonly OpenPage[] => state.stack

/** For an answer that comes late: the member may have gone on to another page meanwhile. */
export const isOnTop = (page: Pick<Page, 'key'>) => topPage.value?.key === page.key

/** How long a page slides in or out, in ms. */
export const slideTime = 260
let slide: ReturnType<typeof setTimeout>

/** The pages that live from now on; settles when they have been told. */
export function setPages(stack: Page[], idleTabs: Page[], motion: typeof state.motion) {
  const before = livingPages.value
  state.motion = motion
  state.sliding = motion !== 'none'
  clearTimeout(slide)
  slide = setTimeout(() => (state.sliding = false), slideTime)
  state.stack = stack
  state.idleTabs = idleTabs
  before.filter((page) => !livingPages.value.includes(page)).forEach(endPage)
  return settle()
}

let shown: Page | undefined
/** The page in view is told with the next change that it shows, though it has shown all along. */
export const showAgain = () => void (shown = undefined)

const settled = new Set<() => void>()
/** Runs after every change of the stack, when the pages have been told. */
export const onSettled = (fn: () => void) => settled.add(fn)

/** Tells the page that is covered, then the one that shows. A page that was closed has had its unmount. */
async function settle() {
  await nextTick()
  const top = state.foreground ? topPage.value : undefined
  if (top !== shown) {
    const covered = shown
    shown = top
    if (covered?.alive) tellAll(covered.hooks.hide)
    if (top) {
      const first = !top.seen
      top.seen = true
      tellAll(top.hooks.show, { first })
    }
  }
  tellAll(settled)
}

/** The app comes to the front or leaves it; the top page is told before a hide and after a show. */
export function setForeground(foreground: boolean) {
  state.foreground = foreground
  return settle()
}
