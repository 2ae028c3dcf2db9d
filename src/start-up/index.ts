import { defineAsyncComponent, watchEffect } from 'vue'
import { memberApi } from '@/api/MemberApi'
import { ApiError, AuthError } from '@/client/errors'
import LoadFailed from '@/components/LoadFailed.vue'
import { appConfig } from '@/config/app'
import { tellRefusal } from '@/hooks/asking/failures'
import { device } from '@/platform/device'
import { startIm } from '@/platform/chat/im'
import { push as pushService } from '@/platform/push'
import { screen } from '@/platform/screen'
import {
  dialog,
  launch,
  onAppHide,
  onAppLaunch,
  onAppShow,
  openAddress,
  parseAddress,
  phone,
  push,
  storage,
} from '@/shell'
import { brokenPageNote } from '@/shell/page/broken-page'
import { addToPanel } from '@/shell/stage/panel'
import { useAppStore } from '@/store'
import { startSession, useIm } from '@/ums'
import { viewerId } from '@/utils/member'
import { followChat } from './chat'
import { createPermissionListener } from './permission-listener'

const permissionListener = createPermissionListener()

/** What the app does beside its pages: when it starts, and each time it shows and hides. */
export async function startUp() {
  if (!appConfig.isLocalStudio) (await import('./without-stand-ins')).dropStandIns()
  startIm()
  // Before the session, whose chat login may be quicker than the launch.
  followChat()
  // The stored member's signature may have come before there was a chat to log in to.
  const userId = viewerId(useAppStore().userInfo)
  if (userId) useIm().loginIm({ userId })
  startSession(memberApi.memberInfo)
  brokenPageNote.value = LoadFailed
  addEventListener('unhandledrejection', tellUncaught)
  onAppLaunch(onLaunch)
  onAppShow(onShow)
  onAppHide(onHide)
  if (appConfig.isLocalStudio) await startDemo()
}

/** A page that has nothing to add to a failed call needn't catch it: what people haven't heard yet is told here. */
function tellUncaught(event: PromiseRejectionEvent) {
  const error: unknown = event.reason
  if (!(error instanceof ApiError || error instanceof AuthError)) return
  event.preventDefault()
  tellRefusal(error)
}

async function startDemo() {
  const demoMember = new URLSearchParams(location.search).get('as')
  if (demoMember) {
    const { enterAs } = await import('@/ums/demo')
    // Without a network the app starts all the same.
    await enterAs(demoMember).catch(() => undefined)
  }
  addToPanel(
    defineAsyncComponent(() => import('./DemoPanel.vue')),
    'above',
  )
  addToPanel(defineAsyncComponent(() => import('./LivePanel.vue')))
  addToPanel(defineAsyncComponent(() => import('./LaunchPanel.vue')))
}

function onLaunch() {
  pushService
    .clientId()
    .then((id) => storage.set('push_client_id', id))
    // Log-ins go without it.
    .catch(() => undefined)
  device.closeSplash()
  device.setBadge(0)
  if (!phone.isDevShell && appConfig.publishBaseUrl)
    void import('./keep-up-to-date').then(({ keepUpToDate }) => keepUpToDate())

  // The partner who sent the member here, until the next start.
  storage.set('partner_member_id', launch.query.partner_id)

  const store = useAppStore()
  watchEffect(() => {
    store.setStatusBar(phone.statusBarHeight)
    store.setCustomBar(phone.customBar)
  })

  pushService.onMessage(({ type, payload }) => {
    const page = payload?.page
    if (type === 'click' && page) setTimeout(() => openAddress(page), 1000)
  })
}

function onShow() {
  permissionListener.startListener()
  screen.lockPortrait()
  setTimeout(openLink, 200)
}

function onHide() {
  permissionListener.stopListener()
  launch.arguments = ''
}

/** The link of the app's own scheme that brought it to the front. Only once, however often the app shows meanwhile. */
async function openLink() {
  const page = launch.arguments.replace(`${appConfig.scheme}://`, '')
  launch.arguments = ''
  if (!page) return
  // Everybody in the class would see the member, and a class that they are in would end for them.
  const leadsToClass = parseAddress(page).route.startsWith('pages/room/')
  if (leadsToClass && !(await dialog({ content: '进入直播课堂？正在上的课会中断', confirm: '进入' }))) return
  await push(`/${page}`)
}
