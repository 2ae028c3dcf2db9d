import { App } from '@capacitor/app'
import { Browser } from '@capacitor/browser'
import { ownOrigins } from '@/config/own-pages'
import { phone } from '@/shell'

/** Keeps the studio's pages from leading on to others inside the app. */
export function frameOnlyOwnPages() {
  const policy = document.createElement('meta')
  policy.httpEquiv = 'Content-Security-Policy'
  policy.content = `frame-src ${ownOrigins.join(' ')}`
  document.head.append(policy)
}

/** Shows a page in the system's own browser, over the app. Settles when the member is back. */
export async function browse(url: string) {
  let comeBack = () => {}
  const isBack = new Promise<void>((resolve) => (comeBack = resolve))
  const signs =
    phone.os === 'ios'
      ? [
          Browser.addListener('browserFinished', comeBack),
          // The page has led back into the app, over which iOS leaves the browser standing.
          App.addListener('appUrlOpen', () => void Browser.close().then(comeBack, comeBack)),
        ]
      : // There the browser covers the whole app, and tells of its end too early or not at all.
        [App.addListener('resume', comeBack)]
  try {
    await Promise.race([isBack, Browser.open({ url }).then(() => isBack)])
  } finally {
    for (const sign of signs) void sign.then((listener) => listener.remove())
  }
}
