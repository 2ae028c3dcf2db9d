import { Popup } from 'vant/es/popup'
import { getCurrentInstance, inject, watch, type SetupContext } from 'vue'
import { answerBackFirst, topPage } from './navigation'
import { pageKey, type Page } from './page'
import { useFocusInside } from './use-focus-inside'

/**
 * Popups of a page stand in the page's own layer and leave the browser's history alone. The phone's back closes them
 * first. While one is open, the keyboard reaches nothing below it.
 */
const popup = Popup as unknown as {
  props: Record<string, unknown>
  setup: (props: PopupProps, context: SetupContext) => unknown
}
interface PopupProps {
  show?: boolean
  overlay: boolean
}

popup.props.teleport = { type: [String, Object], default: () => inject(pageKey, null)?.layer ?? undefined }
popup.props.closeOnPopstate = { type: Boolean, default: false }

const { setup } = popup
popup.setup = (props, context) => {
  const page = inject(pageKey, null)
  if (page) coverPage(page, props, () => context.emit('update:show', false))
  return setup(props, context)
}

function coverPage(page: Page, props: PopupProps, close: () => void) {
  const { proxy } = getCurrentInstance()!
  const isOpen = () => props.show && props.overlay
  watch(
    isOpen,
    (open, _, onCleanup) => {
      if (!open) return
      page.popups++
      const unlock = page.lockScroll()
      const forgetBack = answerBackFirst(() => {
        if (page !== topPage.value) return false
        close()
        return true
      })
      onCleanup(() => {
        page.popups--
        unlock()
        forgetBack()
      })
    },
    { immediate: true },
  )
  useFocusInside(isOpen, () => (proxy as unknown as { popupRef?: { value?: HTMLElement } }).popupRef?.value)
}
