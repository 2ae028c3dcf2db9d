import { useEventListener, useResizeObserver } from '@vueuse/core'
import { nextTick, watch, type Ref } from 'vue'
import type { ChatMessage } from '@/platform/chat/im'

/** So near to its end, in px, a list counts as resting there. */
const nearEnd = 40

/**
 * Keeps a chat where its reader expects it: at the end while they take part, and on the same message when older ones
 * come in front. Each row's message stands in an element with its id as `data-row`.
 */
export function useChatScroll(scroller: () => HTMLElement | null | undefined, messages: Ref<ChatMessage[]>) {
  let isAtEnd = true

  function toEnd() {
    const box = scroller()
    if (box) box.scrollTop = box.scrollHeight
    isAtEnd = true
  }

  useEventListener(
    scroller,
    'scroll',
    ({ target }) => {
      const { scrollHeight, scrollTop, clientHeight } = target as HTMLElement
      isAtEnd = scrollHeight - scrollTop - clientHeight < nearEnd
    },
    { passive: true },
  )
  // A keyboard or a panel takes its room from the top of the list, not from the last messages.
  useResizeObserver(scroller, () => isAtEnd && toEnd())

  async function keepInPlace(ID: string) {
    const box = scroller()
    const row = box?.querySelector<HTMLElement>(`[data-row="${CSS.escape(ID)}"]`)
    if (!box || !row) return
    const fromTop = row.offsetTop - box.scrollTop
    await nextTick()
    box.scrollTop = row.offsetTop - fromTop
  }

  watch(messages, (now, before) => {
    const [first, last, newLast] = [before[0], before.at(-1), now.at(-1)]
    const hasNewLast = newLast?.ID !== last?.ID && now.length >= before.length
    const takesPart = last?.flow === 'out' || newLast?.flow === 'out'
    if (hasNewLast && (isAtEnd || takesPart)) void nextTick(toEnd)
    else if (first && first.ID !== now[0]?.ID) void keepInPlace(first.ID)
  })
}
