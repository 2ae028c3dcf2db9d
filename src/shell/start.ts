import { createApp, type Component } from 'vue'
import { Popup } from 'vant'
import { createLogger } from '@/utils/log'
import { inject } from 'vue'
import { startHistory } from './history'
import { startLife } from './life'
import { NavigationError, startNavigation } from './navigation'
import { pageKey } from './page'
import PhoneStage from './PhoneStage.vue'
import './shell.css'

const log = createLogger('App')

/** A page's popups stand in the page's own layer, and leave the browser's history alone. */
function adoptPopups() {
  const props = (Popup as unknown as { props: Record<string, unknown> }).props
  props.teleport = { type: [String, Object], default: () => inject(pageKey, null)?.layer ?? undefined }
  props.closeOnPopstate = { type: Boolean, default: false }
}

/** Draws the phone and opens the first page. `prepare` installs what the app's code needs. */
export async function startShell(
  files: Record<string, () => Promise<{ default: Component }>>,
  prepare: (app: ReturnType<typeof createApp>) => void = () => {},
) {
  adoptPopups()
  addEventListener('unhandledrejection', (event) => {
    if (!(event.reason instanceof NavigationError)) return
    log.warn(event.reason.message)
    event.preventDefault()
  })
  const app = createApp(PhoneStage)
  app.config.errorHandler = (error) => log.error(error)
  prepare(app)
  app.mount('#app')
  const address = location.hash.slice(1)
  startHistory()
  await startLife()
  await startNavigation(files, address)
}
