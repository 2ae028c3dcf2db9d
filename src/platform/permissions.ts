import { phone } from '@/shell'
import { openOtherApp } from './other-app'
import { service } from './service'

export interface PermissionEvents {
  /** The app is about to need these. */
  request(names: string[]): void
  /** The system asks the member now. It doesn't when they have answered for good. */
  confirm(): void
  complete(names: string[]): void
}

export interface Permissions {
  /** Android only. Returns a function that stops listening. */
  listen(events: PermissionEvents): () => void
  request(name: string): Promise<boolean>
  isGranted(name: string): boolean
  openSettings(): Promise<void>
  /** What the system says, as far as it does. */
  stateOf(name: string): Promise<PermissionState>
  /** By permission: asks ahead, and rejects a refusal. All others are asked for when they are used. */
  askers: Record<string, () => Promise<void>>
}

/** What the browser calls the permissions that it asks for by itself, and how to make it ask. */
const known: Record<string, { name: PermissionName; ask: () => Promise<unknown> }> = {
  'android.permission.CAMERA': { name: 'camera', ask: () => tryMedia({ video: true }) },
  'android.permission.RECORD_AUDIO': { name: 'microphone', ask: () => tryMedia({ audio: true }) },
  'android.permission.ACCESS_FINE_LOCATION': {
    name: 'geolocation',
    ask: () => new Promise((done, fail) => navigator.geolocation.getCurrentPosition(done, fail)),
  },
}

async function tryMedia(wanted: MediaStreamConstraints) {
  const stream = await navigator.mediaDevices.getUserMedia(wanted)
  stream.getTracks().forEach((track) => track.stop())
}

const listeners = new Set<PermissionEvents>()
const granted = new Set<string>()

async function look(permission: string): Promise<PermissionState> {
  const state = await permissions.stateOf(permission)
  if (state === 'granted') granted.add(permission)
  if (state === 'denied') granted.delete(permission)
  return state
}

/** On Android the listeners hear of a question as they would from the system. */
export async function explained<T>(permission: string, ask: () => Promise<T>): Promise<T> {
  const told = phone.os === 'android' ? [...listeners] : []
  told.forEach((listener) => listener.request([permission]))
  if ((await look(permission)) === 'prompt') told.forEach((listener) => listener.confirm())
  try {
    const answer = await ask()
    granted.add(permission)
    return answer
  } finally {
    await look(permission)
    told.forEach((listener) => listener.complete([permission]))
  }
}

let asking: Promise<unknown> = Promise.resolve()

/** Runs what needs the camera, the microphone or the place, and has the member asked for it. */
export async function whileAsking<T>(permission: string, run: () => Promise<T>): Promise<T> {
  const asker = permissions.askers[permission]
  if (!asker) return explained(permission, run)
  // A phone drops a question that comes while it asks another.
  const mine = asking.then(() => explained(permission, asker))
  asking = mine.catch(() => undefined)
  await mine
  return run()
}

export const permissions = service<Permissions>({
  listen(events) {
    listeners.add(events)
    return () => listeners.delete(events)
  },
  async request(name) {
    const permission = known[name]
    if (!permission) return true
    return whileAsking(name, permission.ask).then(
      () => true,
      () => false,
    )
  },
  isGranted: (name) => !known[name] || granted.has(name),
  openSettings: () =>
    openOtherApp({
      app: '系统设置',
      icon: 'i-ph-gear-six-fill',
      lines: ['浏览器的权限在地址栏左侧的网站设置里更改。'],
    }),
  async stateOf(name) {
    // Not every browser tells.
    const answer = await navigator.permissions?.query({ name: known[name]!.name }).catch(() => undefined)
    return answer?.state ?? 'prompt'
  },
  askers: {},
})
