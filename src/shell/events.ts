import { createLogger } from '@/utils/log'

type Listener = (payload?: unknown) => void
const log = createLogger('EventBus')
const listeners = new Map<string, Set<Listener>>()

/** The app-wide event channel, for code that can't reach its counterpart by an import. */
export const events = {
  /** Every listener hears it, whatever becomes of the others. */
  emit(name: string, payload?: unknown) {
    log.info(`事件发送: ${name}`)
    listeners.get(name)?.forEach((fn) => {
      try {
        fn(payload)
      } catch (error) {
        log.error(`事件回调执行错误: ${name}`, error)
      }
    })
  },
  on(name: string, fn: Listener) {
    if (!listeners.has(name)) listeners.set(name, new Set())
    listeners.get(name)!.add(fn)
    return () => events.off(name, fn)
  },
  once(name: string, fn: Listener) {
    const stop = events.on(name, (payload) => {
      stop()
      fn(payload)
    })
  },
  /** Without a listener, all of them. */
  off(name: string, fn?: Listener) {
    if (fn) listeners.get(name)?.delete(fn)
    else listeners.delete(name)
  },
}
