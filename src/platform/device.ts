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

export const device = service<Device>({
  async copy(text) {
    if (navigator.clipboard) return navigator.clipboard.writeText(text)
    // Without https there is only the old way.
    const field = Object.assign(document.createElement('textarea'), { value: text })
    document.body.append(field)
    field.select()
    document.execCommand('copy')
    field.remove()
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
