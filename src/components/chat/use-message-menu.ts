/*
 * Holds at most one opened menu: the pressed element, its message's id and the position worked out
 * at that moment. A hold opens it, scrolling works the position out anew, and a touch outside the
 * menu closes it. The caller gets the computed menu and a way to close it.
 */
import { useEventListener } from '@vueuse/core'
import { computed, shallowRef, type Ref } from 'vue'
import type { ChatMessage } from '@/platform/chat/im'
import { stage } from '@/shell'
import { menuPosition, type MenuRule } from './message-list'
import { useHold } from './use-hold'

/** The menu that a long press opens on a message, until the next touch elsewhere. */
export function useMessageMenu(
  list: () => HTMLElement | null | undefined,
  messages: Ref<ChatMessage[]>,
  rule: MenuRule,
) {
  const opened = shallowRef<{
    element: HTMLElement
    dialogID: string
    dialogPosition: ReturnType<typeof menuPosition>
  }>()
  const find = (id?: string) => messages.value.find(({ ID, isRevoked }) => ID === id && !isRevoked)
  const close = () => (opened.value = undefined)

  function openOn(element: HTMLElement) {
    const message = find(element.dataset.hold)
    opened.value = message && {
      element,
      dialogID: message.ID,
      dialogPosition: menuPosition(stage.rect(element), message, rule),
    }
  }

  /** The list also moves by itself, whenever somebody writes. */
  function follow() {
    if (!opened.value) return
    const { element } = opened.value
    const [message, area] = [stage.rect(element), stage.rect(list()!)]
    // While any part of the message is still within the list, opening again measures it afresh;
    // once it has scrolled out, the menu closes.
    if (message.top < area.bottom && message.bottom > area.top) openOn(element)
    else close()
  }

  useHold(list, openOn)
  useEventListener(list, 'scroll', follow, { passive: true })
  useEventListener(
    document,
    'pointerdown',
    ({ target }) => (target as Element).closest('[role=menu]') || close(),
  )

  // The message is looked up again by id, so the menu vanishes when it is withdrawn or leaves the
  // list.
  const menu = computed(() => {
    if (!opened.value) return undefined
    const currentMessage = find(opened.value.dialogID)
    return currentMessage && { currentMessage, position: opened.value.dialogPosition }
  })
  return { menu, close }
}
