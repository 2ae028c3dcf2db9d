import { App } from '@capacitor/app'
import { Capacitor } from '@capacitor/core'
import { ScreenOrientation } from '@capacitor/screen-orientation'
import { SplashScreen } from '@capacitor/splash-screen'
import { StatusBar, Style } from '@capacitor/status-bar'
import { watch } from 'vue'
import { appConfig } from '@/config/app'
import { apps } from '@/platform/apps'
import { device } from '@/platform/device'
import { screen } from '@/platform/screen'
import { handOver, launch, openFromOutside, phone, pressBack } from '@/shell'
import { replaceTransport } from '@/shell/http'
import { followForeground } from '@/shell/life'
import { hidesStatusBar } from '@/shell/page/page'
import { topPage } from '@/shell/navigation/stack'
import { createLogger } from '@/utils/log'

const log = createLogger('Phone')
/** None of these is worth stopping the app for. */
const attempt = <T>(asking: Promise<T>) => asking.catch((error) => void log.warn(String(error)))

/** Gives the app what Capacitor's own plug-ins know of the phone. */
export async function handInPhone() {
  Object.assign(phone, {
    os: Capacitor.getPlatform() === 'ios' ? 'ios' : 'android',
    isPackage: true,
    published: true,
    statusBarHeight: (await attempt(StatusBar.getInfo()))?.height ?? 0,
  })
  device.use({ closeSplash: () => void attempt(SplashScreen.hide()) })
  screen.use({
    lockPortrait: () => void attempt(ScreenOrientation.lock({ orientation: 'portrait-primary' })),
  })
  // The web view hands every address but its own to the system.
  const leaveFor = (url: string) => handOver(async () => location.assign(url))
  apps.use({ call: (number) => leaveFor(`tel:${number}`) })

  void App.addListener('backButton', async () => {
    if (!(await pressBack('system'))) await App.exitApp()
  })
  void App.addListener('appStateChange', ({ isActive }) => followForeground(isActive))
  await followLinks()
  followStatusBar()
  replaceTransport(sendNatively)
}

async function followLinks() {
  const isOwn = (url = '') => url.startsWith(`${appConfig.scheme}://`)
  const { url } = (await attempt(App.getLaunchUrl())) ?? {}
  if (url && isOwn(url)) launch.arguments = url
  void App.addListener('appUrlOpen', ({ url }) => isOwn(url) && void openFromOutside(url))
}

function followStatusBar() {
  watch(
    () => topPage.value?.statusStyle,
    (text) => attempt(StatusBar.setStyle({ style: text === 'light' ? Style.Dark : Style.Light })),
  )
  watch(
    () => Boolean(topPage.value && hidesStatusBar(topPage.value)),
    (isHidden) => attempt(isHidden ? StatusBar.hide() : StatusBar.show()),
  )
}

/** Capacitor has put the system's own requests behind `fetch`. They can't be called off, but needn't be waited for. */
function sendNatively(url: string, init: RequestInit) {
  const calledOff = new Promise<never>((_, reject) =>
    init.signal?.addEventListener('abort', () => reject(new Error('request:fail abort'))),
  )
  return Promise.race([fetch(url, init), calledOff])
}
