import { service } from './service'

export interface Keychain {
  /** One entry of the phone's own safe. It outlives a logout, and even the app. */
  open(service: string, account: string): KeychainItem
}

export interface KeychainItem {
  save(text: string): Promise<void>
  /** An empty text when nothing is kept. Always answers. */
  read(): Promise<string>
}

/** A browser has no safe: the entry is kept apart from the app's own storage, which may be cleared. */
export const keychain = service<Keychain>({
  open(service, account) {
    const key = `lumora-keychain/${service}/${account}`
    return {
      save: async (text) => localStorage.setItem(key, text),
      async read() {
        try {
          return localStorage.getItem(key) ?? ''
        } catch {
          // Forbidden, and so was the save.
          return ''
        }
      },
    }
  },
})
