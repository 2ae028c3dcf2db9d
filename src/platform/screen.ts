import { onAppShow, type Page } from '@/shell'
import { topPage } from '@/shell/navigation/stack'
import { service } from './service'

export interface Screen {
  /** Pages that lie on their side turn their content, not the phone. */
  lockPortrait(): void
  /** Both end with the page that asked. */
  keepOn(on: boolean): void
  systemBar(visible: boolean): void
}

let lock: Promise<WakeLockSentinel | undefined> | undefined
let holder: Page | undefined

function hold() {
  lock = navigator.wakeLock?.request('screen').catch(() => undefined)
}

function release() {
  void lock?.then((held) => held?.release())
  lock = holder = undefined
}

export const screen = service<Screen>({
  lockPortrait() {
    // Browsers allow it to an app on the home screen.
    globalThis.screen.orientation?.lock?.('portrait-primary').catch(() => undefined)
  },
  keepOn(on) {
    release()
    if (!on) return
    hold()
    const page = topPage.value
    holder = page
    page?.onGone(() => {
      if (holder === page) release()
    })
  },
  systemBar(visible) {
    if (topPage.value) topPage.value.statusBarHidden = !visible
  },
})

// The browser drops it whenever the app is left.
onAppShow(() => {
  if (lock) hold()
})
