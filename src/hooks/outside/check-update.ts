import { appConfig } from '@/config/app'
import { updates } from '@/platform/updates'
import { hideLoading, phone, push, storage, toast } from '@/shell'
import { download, request } from '@/shell/http'
import { createLogger } from '@/utils/log'
import { wait } from '@/utils/wait'

const log = createLogger('Update')

export interface StoreEntry {
  name: string
  /** The field of the manifest that says what this store offers. */
  key: string
  /** Opens the store when the app's package name follows it. */
  scheme: string
  enable: boolean
}

/** What the publisher says of the newest app and of the newest pages and scripts for it. */
export interface LatestManifest {
  versionCode?: number
  versionName?: string
  /** Android: the installer's address. iOS: the app's page in the App Store. */
  appUrl?: string
  wgtVersionCode?: number
  wgtUrl?: string
  /** Newer pages and scripts are put in without asking. */
  is_silently?: boolean
  wgtUpdateTip?: string
  title?: string
  contents?: string
  /** The upgrade page can't be left. */
  is_mandatory?: boolean
  store_list?: StoreEntry[]
}

/** Where the upgrade page finds what it offers. */
const offerKey = '__package_info__'

/** Looks for a newer app, or newer pages and scripts for this one. `showPopup` offers a newer app to the member. */
export async function checkUpdate(showPopup = false): Promise<LatestManifest & { hasUpdate: boolean }> {
  const { build, resource } = updates.installed()
  const { publishBaseUrl, projectName } = appConfig
  const { data } = await request({
    url: `${publishBaseUrl}/${projectName}/${phone.os}/latest.json?version=${Date.now()}`,
  })
  const latest = (typeof data === 'object' ? { ...data } : {}) as LatestManifest
  const newest = Number(latest.versionCode)

  const hasNewApp = build < newest
  const hasNewResource = build === newest && resource < Number(latest.wgtVersionCode)
  if (hasNewApp && showPopup) void offer(latest)
  if (hasNewResource) void installSilently(latest, showPopup).catch((error) => log.warn(String(error)))
  return { ...latest, hasUpdate: hasNewApp || hasNewResource }
}

async function offer(latest: LatestManifest) {
  const { appUrl, versionName, versionCode } = latest
  storage.set(offerKey, { ...latest, url: appUrl, version: `${versionName}.${versionCode}` })
  try {
    await push('/pages/upgrade/upgrade-popup', { local_storage_key: offerKey })
  } catch {
    storage.remove(offerKey)
  }
}

/** The app's own code comes from its publisher or the studio's object store, and from nowhere else. */
const isPublished = (url: string) =>
  [appConfig.publishBaseUrl, appConfig.ossPath].some((home) => new URL(home).origin === new URL(url).origin)

async function installSilently({ is_silently, wgtUrl, wgtUpdateTip }: LatestManifest, atOnce: boolean) {
  if (!is_silently || !wgtUrl || !updates.installResource) return
  if (!isPublished(wgtUrl)) throw new Error(`Refused a package from ${wgtUrl}`)
  hideLoading()
  const { statusCode, blob } = await download(wgtUrl)
  if (statusCode !== 200) return
  if (!atOnce) {
    toast(wgtUpdateTip || '数据发生变化，3秒后页面重新加载', { ms: 2000 })
    await wait(3000)
  }
  await updates.installResource(blob, { force: true })
  updates.restart()
}
