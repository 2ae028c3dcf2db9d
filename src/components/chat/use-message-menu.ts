import { onLongPress, useEventListener } from '@vueuse/core'
import { computed, shallowRef, type Ref } from 'vue'
import type { ChatMessage } from '@/platform/chat/im'
import { stage } from '@/shell'
import { menuPosition, type MenuRule } from './message-list'

/**
 * The menu that a long press opens on a message. One listener serves the whole list, however long it is: it knows
 * a message's element by `data-message`.
 */
export function useMessageMenu(
  list: () => HTMLElement | null | undefined,
  messages: Ref<ChatMessage[]>,
  rule: MenuRule,
) {
  const opened = shallowRef<{ dialogID: string; dialogPosition: ReturnType<typeof menuPosition> }>()
  const find = (id?: string) => messages.value.find(({ ID, isRevoked }) => ID === id && !isRevoked)
  let isHeld = false

  function open({ target }: Event) {
    const element = (target as Element).closest<HTMLElement>('[data-message]')
    const message = find(element?.dataset.message)
    if (!element || !message) return
    isHeld = true
    opened.value = { dialogID: message.ID, dialogPosition: menuPosition(stage.rect(element), message, rule) }
  }

  const close = () => (opened.value = undefined)

  onLongPress(computed(list), open)
  useEventListener(list, 'contextmenu', (event) => {
    event.preventDefault()
    open(event)
  })
  useEventListener(list, 'scroll', close, { passive: true })
  useEventListener(document, 'pointerdown', ({ target }) => {
    isHeld = false
    if (!(target as Element).closest('[role=menu]')) close()
  })
  // The finger that opened the menu opens no picture when it lifts.
  useEventListener(
    list,
    'click',
    (event) => {
      if (isHeld) event.stopPropagation()
      isHeld = false
    },
    { capture: true },
  )

  const menu = computed(() => {
    const currentMessage = opened.value && find(opened.value.dialogID)
    return currentMessage && { currentMessage, position: opened.value!.dialogPosition }
  })
  return { menu, close }
}
