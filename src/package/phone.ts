import { SecureStorage } from '@aparajita/capacitor-secure-storage'
import { KeepAwake } from '@capacitor-community/keep-awake'
import { App } from '@capacitor/app'
import { AppLauncher } from '@capacitor/app-launcher'
import { Capacitor } from '@capacitor/core'
import { ScreenOrientation } from '@capacitor/screen-orientation'
import { SplashScreen } from '@capacitor/splash-screen'
import { StatusBar, Style } from '@capacitor/status-bar'
import { AndroidSettings, IOSSettings, NativeSettings } from 'capacitor-native-settings'
import { useDebounceFn, useEventListener } from '@vueuse/core'
import { watch } from 'vue'
import { appConfig } from '@/config/app'
import { apps, wechatApp } from '@/platform/apps'
import { device } from '@/platform/device'
import { inAppBrowser } from '@/platform/in-app-browser'
import { keychain } from '@/platform/keychain'
import { permissions } from '@/platform/permissions'
import { media } from '@/platform/pictures/media'
import { place } from '@/platform/place/place'
import { screen } from '@/platform/screen'
import { ServiceError } from '@/platform/service'
import { handOver, onAppShow, openFromOutside, phone, pressBack } from '@/shell'
import { replaceTransport } from '@/shell/http'
import { hidesStatusBar } from '@/shell/page/page'
import { topPage } from '@/shell/navigation/stack'
import { createLogger } from '@/utils/log'
import { saveToAlbum } from './album'
import { pick, takePicture } from './camera'
import { locate } from './locate'
import { androidPermissions } from './permissions'
import { sendNatively } from './send'
import { browse, frameOnlyOwnPages } from './web-pages'

const log = createLogger('Phone')
/** None of these is worth stopping the app for. */
const attempt = <T>(asking: Promise<T>) => asking.catch((error) => void log.warn(String(error)))

/** Gives the app what Capacitor's own plug-ins know of the phone. */
export async function handInPhone() {
  followLinks()
  Object.assign(phone, {
    os: Capacitor.getPlatform() === 'ios' ? 'ios' : 'android',
    isPackage: true,
    published: true,
    statusBarHeight: 0,
  })
  await measureStatusBar()
  device.use({ closeSplash: () => void attempt(SplashScreen.hide()) })
  screen.use({
    lockPortrait: () => void attempt(ScreenOrientation.lock({ orientation: 'portrait-primary' })),
    stayAwake: (on) => void attempt(on ? KeepAwake.keepAwake() : KeepAwake.allowSleep()),
  })
  keychain.use({ open: openKeychain })
  media.use({ saveToAlbum })
  permissions.use({ openSettings })
  if (phone.os === 'android') {
    media.use({ takePicture, pick })
    permissions.use(androidPermissions)
  } else {
    const { pick: pickInWebView } = media
    media.use({ pick: (options) => pickInWebView(options).finally(() => void colourStatusTextAgain()) })
    place.use({ locate })
  }
  apps.use({ open: leaveFor, call: (number) => leaveFor(`tel:${number}`) })
  inAppBrowser.use({ show: (url) => handOver(() => browse(url), { waitsOn: true }) })
  frameOnlyOwnPages()
  await lookForWechat()

  void App.addListener('backButton', async () => {
    if (!(await pressBack('system'))) await App.minimizeApp()
  })
  // No sign that the app is left: an iPhone calls it inactive whenever the system asks something over it.
  void App.addListener('appStateChange', ({ isActive }) => {
    if (isActive) void lookForWechat()
  })
  // The system takes a moment to turn its bars, too.
  useEventListener('resize', useDebounceFn(measureStatusBar, 500))
  followStatusBar()
  replaceTransport(sendNatively)
}

/** A phone that starts the app lying on its side has no status bar, or a lower one, until the app turns upright. */
async function measureStatusBar() {
  const height = (await attempt(StatusBar.getInfo()))?.height
  if (height) phone.statusBarHeight = height
}

/** The system picks the app for an address: a store, the browser, WeChat. */
async function leaveFor(url: string) {
  const { completed } = await AppLauncher.openUrl({ url })
  if (!completed) throw new ServiceError('not-installed', '没有可以打开此链接的应用')
}

/** The plug-in knows an entry by one name only. */
function openKeychain(service: string, account: string) {
  const name = `${service}/${account}`
  return {
    save: (text: string) => SecureStorage.setItem(name, text),
    read: async () => (await attempt(SecureStorage.getItem(name))) ?? '',
  }
}

async function openSettings() {
  await NativeSettings.open({
    optionAndroid: AndroidSettings.ApplicationDetails,
    optionIOS: IOSSettings.App,
  })
}

async function lookForWechat() {
  const url = phone.os === 'ios' ? wechatApp.action : wechatApp.pname
  phone.wechatInstalled = (await attempt(AppLauncher.canOpenUrl({ url })))?.value ?? true
}

/** The first listener is handed the link that started the app, too. */
function followLinks() {
  void App.addListener('appUrlOpen', ({ url }) => {
    if (url.startsWith(`${appConfig.scheme}://`)) void openFromOutside(url)
  })
}

const colourStatusText = () =>
  attempt(StatusBar.setStyle({ style: topPage.value?.statusStyle === 'light' ? Style.Dark : Style.Light }))
/** An iPhone makes it dark once the browser or the camera has slid away from above the app. */
const colourStatusTextAgain = useDebounceFn(colourStatusText, 1000)

function followStatusBar() {
  watch(() => topPage.value?.statusStyle, colourStatusText)
  onAppShow(colourStatusTextAgain)
  watch(
    () => Boolean(topPage.value && hidesStatusBar(topPage.value)),
    (isHidden) => attempt(isHidden ? StatusBar.hide() : StatusBar.show()),
  )
}
