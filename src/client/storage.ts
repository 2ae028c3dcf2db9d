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
    getSync: <T>(key: string) => storage.get<T>(mark + key) ?? null,
    setSync: (key: string, value: unknown) => storage.set(mark + key, value),
    removeSync: (key: string) => storage.remove(mark + key),
    keysSync: () => storage.keys().flatMap((key) => (key.startsWith(mark) ? key.slice(mark.length) : [])),
  }
}

/** The same, where an entry may be given a time to live. Each operation also comes as a promise. */
function expiring(prefix: string) {
  const raw = plain(prefix)
  const { removeSync, keysSync } = raw

  function getSync<T>(key: string, fallback: T | null = null): T | null {
    const entry = raw.getSync<Entry<T>>(key)
    if (!entry) return fallback
    if (!entry.expire || entry.expire >= Date.now()) return entry.value
    removeSync(key)
    return fallback
  }
  const setSync = (key: string, value: unknown, seconds?: number) =>
    raw.setSync(key, { value, expire: seconds ? Date.now() + seconds * 1000 : null })
  const clearSync = () => keysSync().forEach(removeSync)

  return {
    getSync,
    setSync,
    removeSync,
    keysSync,
    clearSync,
    get: promised(getSync),
    set: promised(setSync),
    remove: promised(removeSync),
    keys: promised(keysSync),
    clear: promised(clearSync),
  }
}

function promised<Given extends unknown[], Result>(run: (...given: Given) => Result) {
  return async (...given: Given) => run(...given)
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
