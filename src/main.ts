import 'virtual:uno.css'
import { routes } from '@/config/routes'
import { homeRoute } from '@/config/tab-bar'
import type { PageFiles } from '@/shell/page-loading'
import { startShell } from '@/shell/start'
import { startUp } from '@/start-up'

const home = () => import('./pages/index/index.vue')
/** The names of all pages' files are a tenth of the start: they come with the first page that needs them. */
const further = (route: string) => async () => (await import('./start-up/page-files')).loadPage(route)

const files: PageFiles = Object.fromEntries(
  Object.keys(routes).map((route) => [route, route === homeRoute ? home : further(route)]),
)

// Never awaited here: the code of the pages waits until this module has run.
void startUp().then(() => startShell(files))
