import { service } from './service'

export interface Device {
  /** Silent: the page says what it copied. */
  copy(text: string): Promise<void>
  hideKeyboard(): void
  /** The phone keeps the start picture up until the app has something to show. */
  closeSplash(): void
  /** The number on the app's icon. */
  setBadge(count: number): void
}

function copyBySelecting(text: string) {
  const field = Object.assign(document.createElement('textarea'), { value: text, readOnly: true })
  document.body.append(field)
  field.select()
  const isCopied = document.execCommand('copy')
  field.remove()
  if (!isCopied) throw new Error('The browser refused to copy')
}

export const device = service<Device>({
  async copy(text) {
    try {
      await navigator.clipboard.writeText(text)
    } catch {
      // Without https there is no clipboard, and a web view may refuse it.
      copyBySelecting(text)
    }
  },
  hideKeyboard() {
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
  },
  closeSplash() {
    // A browser shows none.
  },
  setBadge(count) {
    // Only an app on the home screen has an icon to put it on.
    navigator.setAppBadge?.(count).catch(() => undefined)
  },
})
