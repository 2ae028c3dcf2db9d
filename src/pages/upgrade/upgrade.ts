import { ref } from 'vue'
import { appConfig } from '@/config/app'
import type { LatestManifest, StoreEntry } from '@/hooks/outside/check-update'
import { apps } from '@/platform/apps'
import { updates } from '@/platform/updates'
import { toast, usePage } from '@/shell'
import { download } from '@/shell/http'
import { compareVersion } from '@/utils/version'

/** What the update check has found, with the address to load it from. */
export type Offer = LatestManifest & { url: string; version: string }

/** The stores of the phone makers, after those that the publisher names. */
const ownStores: StoreEntry[] = [
  { name: '华为', key: 'huawei', scheme: 'appmarket://details?id=', enable: true },
  { name: 'OPPO', key: 'oppo', scheme: 'oppomarket://details?packagename=', enable: true },
  { name: 'VIVO', key: 'vivo', scheme: 'vivomarket://details?id=', enable: true },
  { name: '应用宝', key: 'yyb', scheme: 'tmast://appdetails?pname=', enable: true },
]

const versionText = ({ versionName, versionCode }: Pick<Offer, 'versionName' | 'versionCode'>) =>
  `${versionName}.${versionCode}`

/** Opens the first store that already has this version. False: there is none on this phone. */
export async function checkStoreScheme(offer: Offer): Promise<boolean> {
  for (const { key, scheme, enable } of [...(offer.store_list ?? []), ...ownStores]) {
    const inStore = (offer as unknown as Record<string, Offer | undefined>)[key]
    if (!enable || !inStore || compareVersion(versionText(offer), versionText(inStore)) > 0) continue
    const isOpen = await apps.open(scheme + appConfig.androidPackageName).then(
      () => true,
      () => false,
    )
    if (isOpen) return true
  }
  return false
}

/** Android: the way from the offer over the download to the system's installer. */
export function useDownload(offer: Offer) {
  const page = usePage()
  const downloading = ref(false)
  const downLoadPercent = ref(0)
  const packageFile = ref<Blob>()

  const abort = new AbortController()
  page.onGone(() => abort.abort())

  async function downloadPackage() {
    downloading.value = true
    try {
      const { statusCode, blob } = await download(offer.url, {
        signal: abort.signal,
        onProgress: (percent) => (downLoadPercent.value = Math.round(percent * 10) / 10),
      })
      if (statusCode !== 200) throw new Error(`The package answers ${statusCode}`)
      packageFile.value = blob
    } catch {
      if (page.alive) toast('下载失败，请重试')
    } finally {
      downloading.value = false
      downLoadPercent.value = 0
    }
    if (packageFile.value) await installPackage()
  }

  async function installPackage() {
    await updates.openInstaller?.(packageFile.value!)
  }

  async function updateApp() {
    if (await checkStoreScheme(offer)) return
    if (updates.openInstaller) return downloadPackage()
    // The phone's browser fetches the package and leads on to the installer.
    await apps.open(offer.url).catch(() => toast('下载失败，请重试'))
  }

  return { downloading, downLoadPercent, packageFile, updateApp, installPackage }
}
