import { storage } from '@/shell'

const ownPrefix = 'ums'

interface Entry<T> {
  value: T
  /** The moment in ms after which it is stale; null for never. */
  expire: number | null
}

/** The entries of the key-value store under one prefix, as they are. */
function plain(prefix: string) {
  const mark = `${prefix}:`
  return {
    get: <T>(key: string) => storage.get<T>(mark + key),
    set: (key: string, value: unknown) => storage.set(mark + key, value),
    remove: (key: string) => storage.remove(mark + key),
    keys: () => storage.keys().flatMap((key) => (key.startsWith(mark) ? key.slice(mark.length) : [])),
  }
}

/** The same, where an entry may be given a time to live. */
function expiring(prefix: string) {
  const { get, set, remove, keys } = plain(prefix)
  return {
    get<T>(key: string, fallback: T | null = null): T | null {
      const entry = get<Entry<T>>(key)
      if (!entry) return fallback
      if (!entry.expire || entry.expire >= Date.now()) return entry.value
      remove(key)
      return fallback
    },
    set: (key: string, value: unknown, seconds?: number) =>
      set(key, { value, expire: seconds ? Date.now() + seconds * 1000 : null }),
    remove,
    keys,
    clear: () => keys().forEach(remove),
  }
}

/** The library's own entries of the key-value store. The session's stand in `raw`: they don't expire. */
export const umsStorage = {
  ...expiring(ownPrefix),
  raw: plain(ownPrefix),
  namespace(prefix: string) {
    if (prefix !== ownPrefix) return expiring(prefix)
    throw new Error(
      `Storage namespace prefix "${prefix}" conflicts with global prefix. Please use a different prefix.`,
    )
  },
}
