type Listener = (payload?: unknown) => void
const listeners = new Map<string, Set<Listener>>()

/** The app-wide event channel, for code that can't reach its counterpart by an import. */
export const events = {
  emit(name: string, payload?: unknown) {
    listeners.get(name)?.forEach((fn) => fn(payload))
  },
  on(name: string, fn: Listener) {
    if (!listeners.has(name)) listeners.set(name, new Set())
    listeners.get(name)!.add(fn)
    return () => events.off(name, fn)
  },
  off(name: string, fn: Listener) {
    listeners.get(name)?.delete(fn)
  },
}
