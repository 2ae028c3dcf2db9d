/*
 * Starts what runs beside the pages, then the shell, which gets a table from each route to the
 * function that loads its page.
 */
import 'virtual:uno.css'
import { routes } from '@/config/routes'
import { homeRoute } from '@/config/tab-bar'
import type { PageFiles } from '@/shell/navigation/page-loading'
import { startShell } from '@/shell/start'
import { startUp } from '.'
import { loadPage } from './page-files'

const home = () => import('@/pages/index/index.vue')

/**
 * No page's code loads until its function is called.
 */
const files: PageFiles = Object.fromEntries(
  Object.keys(routes).map((route) => [route, route === homeRoute ? home : () => loadPage(route)]),
)

export async function openApp() {
  await startUp()
  await startShell(files)
}
