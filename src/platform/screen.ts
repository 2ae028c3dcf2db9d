import { onAppShow, type Page } from '@/shell'
import { topPage } from '@/shell/navigation/stack'
import { service } from './service'

export interface Screen {
  /** Pages that lie on their side turn their content, not the phone. */
  lockPortrait(): void
  /** Both end with the page that asked. */
  keepOn(on: boolean): void
  systemBar(visible: boolean): void
  /** What `keepOn` asks of the phone. */
  stayAwake(on: boolean): void
}

let holder: Page | undefined
let lock: Promise<WakeLockSentinel | undefined> | undefined

function hold() {
  lock = navigator.wakeLock?.request('screen').catch(() => undefined)
}

export const screen = service<Screen>({
  lockPortrait() {
    // Browsers allow it to an app on the home screen.
    globalThis.screen.orientation?.lock?.('portrait-primary').catch(() => undefined)
  },
  keepOn(on) {
    screen.stayAwake(on)
    const page = on ? topPage.value : undefined
    holder = page
    page?.onGone(() => {
      if (holder === page) screen.keepOn(false)
    })
  },
  systemBar(visible) {
    if (topPage.value) topPage.value.statusBarHidden = !visible
  },
  stayAwake(on) {
    void lock?.then((held) => held?.release())
    lock = undefined
    if (on) hold()
  },
})

// The browser drops it whenever the app is left.
onAppShow(() => {
  if (lock) hold()
})
