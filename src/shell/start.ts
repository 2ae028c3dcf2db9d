import { createApp } from 'vue'
import { createLogger } from '@/utils/log'
import { startHistory } from './navigation/history'
import { startLife } from './life'
import { startNavigation } from './navigation/navigation'
import { toast } from './notices'
import { NavigationError, PageNotLoaded, type PageFiles } from './navigation/page-loading'
import PhoneStage from './stage/PhoneStage.vue'
import './shell.css'

const log = createLogger('App')

/** Draws the phone and opens the first page. */
export async function startShell(files: PageFiles) {
  addEventListener('unhandledrejection', (event) => {
    if (!(event.reason instanceof NavigationError)) return
    log.warn(event.reason.message)
    // Whoever tapped sees that the tap was heard.
    if (event.reason instanceof PageNotLoaded) toast('网络不给力，请稍后再试')
    event.preventDefault()
  })
  const app = createApp(PhoneStage)
  // Errors that a page's handlers don't catch are treated like any other unhandled rejection.
  app.config.errorHandler = (error) => void Promise.reject(error)
  app.mount('#app')
  const address = location.hash.slice(1)
  startHistory()
  await startLife()
  await startNavigation(files, address)
}
