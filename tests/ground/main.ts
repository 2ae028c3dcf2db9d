import 'virtual:uno.css'
import LoadFailed from '@/components/LoadFailed.vue'
import * as shell from '@/shell'
import { brokenPageNote } from '@/shell/page/broken-page'
import { navigationIdle } from '@/shell/navigation/navigation'
import { startShell } from '@/shell/start'

/** The real shell with pages of the tests' own behind some of the real routes. */
const probe = () => import('./Probe.vue')
/** A page whose code stays away until it is let through, or fails. */
const arrival: { next?: (arrives: boolean) => void } = {}
const late = () =>
  new Promise<boolean>((done) => (arrival.next = done)).then((arrives) => {
    if (!arrives) throw new TypeError('Failed to fetch')
    return probe()
  })

const files = {
  'pages/index/index': probe,
  'pages/mine/index': probe,
  'pages/course/index': probe,
  'pages/course/detail/index': probe,
  'pages/course/group/index': probe,
  'pages/users/login/index': probe,
  'pages/news/index': late,
  'pages/news/detail/index': () => import('./Broken.vue'),
  'pages/shortvideo/node/index': () => import('./Film.vue'),
  'pages/stalking/play/weixin': probe,
  'pages/meditate/moreList': () => import('./Growing.vue'),
  'pages/stalking/play/stalking': () => import('./Landscape.vue'),
}

brokenPageNote.value = LoadFailed
Object.assign(window, { shell, navigationIdle, arrival, log: [] })
void startShell(files)
