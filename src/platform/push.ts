import { launch, storage } from '@/shell'
import { service } from './service'

export interface PushMessage {
  /** `receive`: it arrived while the app was open. `click`: the member tapped its notification. */
  type: 'receive' | 'click'
  payload?: { page?: string }
}

export interface Push {
  /** Names this phone to whoever sends the messages. */
  clientId(): Promise<string>
  onMessage(fn: (message: PushMessage) => void): void
}

const listeners = new Set<(message: PushMessage) => void>()

/** No one pushes to a browser: the panel beside the stage does. */
export const push = service<Push>({
  clientId: async () =>
    storage.get<string>('push_client_id') ?? `browser-${Math.random().toString(36).slice(2)}`,
  onMessage(fn) {
    listeners.add(fn)
    // The tap that started the app.
    const page = launch.query.push
    if (page) fn({ type: 'click', payload: { page } })
  },
})

export const deliverPush = (message: PushMessage) => listeners.forEach((fn) => fn(message))
