import { createLogger } from '@/utils/log'

const log = createLogger('Storage')

/** The app's keys live under a mark of their own, apart from what the stage remembers. */
const mark = 'lumora/'

/** Keys that belong to the device, not to the member: they outlive a logout. */
const deviceKeys = new Set([
  'ums:ums_visitor',
  'push_client_id',
  'app_launched',
  '__package_info__',
  'lumora-appleiap-order',
  'open_charges',
  'room_beauty_level',
])

/** Undefined where the browser forbids it. */
const kept = browserStore()
/** What found no place there, since it is full or forbidden: it lasts until the app is closed. */
const unkept = new Map<string, string>()

function browserStore(): Storage | undefined {
  try {
    return localStorage
  } catch {
    return undefined
  }
}

/** The synchronous key-value store. Any JSON value keeps its type; a missing key is undefined. */
export const storage = {
  get<T = unknown>(key: string): T | undefined {
    const text = unkept.get(mark + key) ?? kept?.getItem(mark + key)
    // Parsing nothing would throw, and an error is slow to make while the app starts.
    if (!text) return undefined
    try {
      return JSON.parse(text) as T
    } catch {
      // The parser's own words would quote the entry, which may be a token.
      log.error('Storage get error: ', key)
      return undefined
    }
  },
  /** False when it found no place that outlives the app. */
  set(key: string, value: unknown): boolean {
    if (value === undefined) {
      storage.remove(key)
      return true
    }
    const text = JSON.stringify(value)
    try {
      kept!.setItem(mark + key, text)
      unkept.delete(mark + key)
      return true
    } catch (error) {
      log.error('Storage set error: ', key, String(error))
      kept?.removeItem(mark + key)
      unkept.set(mark + key, text)
      return false
    }
  },
  remove(key: string) {
    unkept.delete(mark + key)
    kept?.removeItem(mark + key)
  },
  keys(): string[] {
    return [...Object.keys(kept ?? {}), ...unkept.keys()]
      .filter((key) => key.startsWith(mark))
      .map((key) => key.slice(mark.length))
  },
  clear() {
    storage.keys().forEach(storage.remove)
  },
  /** What a logout takes away. */
  clearMember(except: string[] = []) {
    storage
      .keys()
      .filter((key) => !deviceKeys.has(key) && !except.includes(key))
      .forEach(storage.remove)
  },
}
