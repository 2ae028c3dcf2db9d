import { isOwnPage } from '@/config/own-pages'
import { phone } from '@/shell'
import { apps } from './apps'
import { service } from './service'

export interface InAppBrowser {
  /** Shows a web page over the app, and settles when the member has come back from it. */
  show(url: string): Promise<void>
}

export const inAppBrowser = service<InAppBrowser>({
  show: (url) => apps.open(url),
})

/** A phone package frames only the studio's pages: its bridge to the system listens to every frame. */
export const opensOutside = (url: URL) => phone.isPackage && !isOwnPage(url)
