import { reactive, watch } from 'vue'
import { appConfig } from '@/config/app'

type PhoneOs = 'android' | 'ios' | 'harmony'
type Network = 'wifi' | '4g' | 'none'

/** What the panel beside the stage can set; a phone package sets it from the device. */
interface PhoneSettings {
  os: PhoneOs
  wechatInstalled: boolean
  network: Network
  statusBarHeight: number
  locationAllowed: boolean
  /** Behaves like an app from the store: updates are looked for. */
  published: boolean
}

const memory = 'lumora-stage'
/** A window so low and wide is a phone lying on its side, unless there is a mouse. */
const roomy = '(min-width: 600px) and (min-height: 500px), (min-width: 600px) and (pointer: fine)'

/** The window has room for more than the phone's screen. */
export const isRoomy = () => typeof matchMedia === 'function' && matchMedia(roomy).matches

function initialSettings(): PhoneSettings {
  const settings: PhoneSettings = {
    os: 'android',
    wechatInstalled: true,
    network: 'wifi',
    statusBarHeight: isRoomy() ? 28 : 0,
    locationAllowed: true,
    published: false,
  }
  if (!appConfig.isLocalStudio) return settings
  let remembered: Partial<PhoneSettings> = {}
  try {
    remembered = JSON.parse(localStorage.getItem(memory) ?? '{}')
  } catch {
    // A damaged memory is no reason not to start.
  }
  const given = new URLSearchParams(location.search)
  for (const key of Object.keys(settings) as (keyof PhoneSettings)[]) {
    const text = given.get(key)
    const value = text === null ? remembered[key] : readLike(settings[key], text)
    if (value !== undefined) Object.assign(settings, { [key]: value })
  }
  return settings
}

/** A setting from the address, in the type of its default. */
function readLike(example: unknown, text: string) {
  if (typeof example === 'string') return text
  return typeof example === 'number' ? Number(text) : text === 'true'
}

const versions: Record<PhoneOs, [name: string, build: string]> = {
  android: [appConfig.androidVersionName, appConfig.androidVersionCode],
  ios: [appConfig.iosVersionName, appConfig.iosVersionCode],
  harmony: [appConfig.hwVersionName, appConfig.hwVersionCode],
}

/** The phone's facts. Sizes describe the upright stage, whatever way it is held. */
export const phone = reactive({
  ...initialSettings(),
  /** Runs in a phone package, below the phone's own status bar. */
  isPackage: false,
  brand: 'Lumora',
  screenWidth: 390,
  screenHeight: 844,
  keyboardHeight: 0,

  get appVersionName(): string {
    return versions[phone.os][0]
  },
  get versionCode(): string {
    return versions[phone.os][1]
  },
  get osVersion(): string {
    return { android: 'Android 12', ios: 'iOS 17.2', harmony: 'HarmonyOS 4.0' }[phone.os]
  },
  get windowWidth(): number {
    return phone.screenWidth
  },
  get windowHeight(): number {
    return phone.screenHeight - phone.keyboardHeight
  },
  /** A browser is no installed app: it must not replace its own resources. */
  get isDevShell(): boolean {
    return !phone.published
  },
  /** Height of a bar that a page draws itself, the status bar included. */
  get customBar(): number {
    return phone.statusBarHeight + (phone.os === 'android' ? 50 : 45)
  },
})

watch(
  () => {
    const { os, wechatInstalled, network, statusBarHeight, locationAllowed, published } = phone
    return { os, wechatInstalled, network, statusBarHeight, locationAllowed, published }
  },
  (settings) => localStorage.setItem(memory, JSON.stringify(settings)),
)
