import { phone } from '@/shell'

/** Capacitor has put the system's own requests behind `fetch`. They can't be called off, but needn't be waited for. */
export function sendNatively(url: string, init: RequestInit, onProgress?: (percent: number) => void) {
  const calledOff = new Promise<never>((_, reject) =>
    init.signal?.addEventListener('abort', () => reject(new Error('request:fail abort'))),
  )
  const { body } = init
  const isAndroidForm = phone.os === 'android' && body instanceof FormData
  const sent = isAndroidForm ? { ...init, body: withNamesInBytes(body) } : init
  // Nothing tells how far an upload has got. It counts as moving for ten minutes: then an iPhone gives it up, and
  // Android never would.
  let steps = 60
  const moving = setInterval(() => steps-- > 0 && onProgress?.(0), 10_000)
  // Below iOS 17 an address with Chinese in it counts as none.
  return Promise.race([fetch(new URL(url, location.href).href, sent), calledOff]).finally(() =>
    clearInterval(moving),
  )
}

/** Android writes one byte for each character of a file's name. So each character here is one byte of the real name. */
function withNamesInBytes(form: FormData) {
  const spelt = new FormData()
  for (const [field, value] of form) {
    if (typeof value === 'string') spelt.append(field, value)
    else spelt.append(field, value, String.fromCharCode(...new TextEncoder().encode(value.name)))
  }
  return spelt
}
