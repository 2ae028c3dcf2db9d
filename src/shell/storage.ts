/** The app's keys live under a mark of their own, apart from what the stage remembers. */
const mark = 'lumora/'

/** Keys that belong to the device, not to the member: they outlive a logout. */
const deviceKeys = new Set([
  'ums:ums_visitor',
  'push_client_id',
  'app_launched',
  '__package_info__',
  'lumora-appleiap-order',
  'room_beauty_level',
])

/** The synchronous key-value store. Any JSON value keeps its type; a missing key is undefined. */
export const storage = {
  get<T = unknown>(key: string): T | undefined {
    const text = localStorage.getItem(mark + key)
    if (text === null) return undefined
    try {
      return JSON.parse(text) as T
    } catch {
      return undefined
    }
  },
  set(key: string, value: unknown) {
    if (value === undefined) return storage.remove(key)
    localStorage.setItem(mark + key, JSON.stringify(value))
  },
  remove(key: string) {
    localStorage.removeItem(mark + key)
  },
  keys(): string[] {
    return Object.keys(localStorage)
      .filter((key) => key.startsWith(mark))
      .map((key) => key.slice(mark.length))
  },
  clear() {
    storage.keys().forEach(storage.remove)
  },
  /** What a logout takes away. */
  clearMember() {
    storage
      .keys()
      .filter((key) => !deviceKeys.has(key))
      .forEach(storage.remove)
  },
}
