import { storage } from '@/shell'

const mark = 'ums:'

/** The session's own entries of the key-value store. */
export const umsStorage = {
  get: <T>(key: string) => storage.get<T>(mark + key),
  set: (key: string, value: unknown) => storage.set(mark + key, value),
  remove: (key: string) => storage.remove(mark + key),
}
