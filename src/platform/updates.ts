// @unocss-include
import { appConfig } from '@/config/app'
import { phone } from '@/shell'
import { openOtherApp } from './other-app'
import { service, ServiceError } from './service'

export interface Updates {
  /** The build of the app, and the version of the pages and scripts in it. */
  installed(): { build: number; resource: number }
  /**
   * Puts other pages and scripts over the installed ones; `force`: whatever their version. Rejects a package
   * that the publisher hasn't signed. Absent where the phone can't.
   */
  installResource?(file: Blob, options: { force: boolean }): Promise<void>
  /** The system's own installer asks the member and checks the signature. Absent where it is out of reach. */
  openInstaller?(file: Blob): Promise<void>
  restart(): void
}

/** A browser has nothing to install: it remembers the version, so that the same update doesn't come again. */
const memory = 'lumora-resource-version'

export const updates = service<Updates>({
  installed: () => ({
    build: Number(phone.versionCode),
    resource: Number(localStorage.getItem(memory) ?? appConfig.wgtVersionCode),
  }),
  async installResource(file) {
    const { resource } = JSON.parse(await file.text()) as { resource?: number }
    if (!resource) throw new ServiceError('damaged', '安装包已损坏')
    localStorage.setItem(memory, String(resource))
  },
  openInstaller: () =>
    openOtherApp({ app: '安装程序', icon: 'i-ph-package-fill', lines: ['安装包已下载，等待安装'] }),
  restart: () => location.reload(),
})
