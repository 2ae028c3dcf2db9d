import { ref } from 'vue'

/**
 * Keeps a row of names in step with the `section` elements of a box that scrolls: scrolling marks a name, and a
 * name scrolls to its section.
 */
export function useSectionMarks(box: () => HTMLElement | null | undefined) {
  const current = ref(0)
  /** One of the last sections may not reach the top: its name stays marked all the same. */
  let isClick = false
  const sections = () => [...(box()?.querySelectorAll('section') ?? [])]

  function onScroll({ top }: { top: number }) {
    const atTop = sections().findIndex(({ offsetTop, offsetHeight }) => offsetTop + offsetHeight >= top + 5)
    if (!isClick && atTop >= 0) current.value = atTop
    isClick = false
  }

  function goTo(position: number) {
    current.value = position
    const scroller = box()
    if (!scroller) return
    const before = scroller.scrollTop
    scroller.scrollTop = sections()[position]?.offsetTop ?? 0
    if (scroller.scrollTop !== before) isClick = true
  }

  return { current, onScroll, goTo }
}
