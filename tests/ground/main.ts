import 'virtual:uno.css'
import { createPinia } from 'pinia'
import * as shell from '@/shell'
import { navigationIdle } from '@/shell/navigation'
import { startShell } from '@/shell/start'

/** The real shell with pages of the tests' own behind some of the real routes. */
const probe = () => import('./Probe.vue')
const files = {
  'pages/index/index': probe,
  'pages/mine/index': probe,
  'pages/course/index': probe,
  'pages/course/detail/index': probe,
  'pages/users/login/index': probe,
  'pages/shortvideo/node/index': () => import('./Film.vue'),
  'pages/stalking/play/stalking': () => import('./Landscape.vue'),
}

Object.assign(window, { shell, navigationIdle, log: [] })
void startShell(files, (app) => app.use(createPinia()))
