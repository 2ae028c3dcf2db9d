import type { Component } from 'vue'
import { service } from '../service'
import { createBrowserEngine } from './browser/engine'
import StreamView from './browser/StreamView.vue'
import type { RtcEngine } from './rtc-engine'

export interface Rtc {
  /** The one engine, made when there is none. */
  createInstance(): RtcEngine
  /** Leaves its room. Whoever still holds it can start nothing with it. */
  destroyInstance(): void
  /** What draws the own picture and that of somebody else. Both are given a `viewId`. */
  LocalView: Component
  RemoteView: Component
}

let engine: ReturnType<typeof createBrowserEngine> | undefined

/** In a browser everybody sends to everybody else, which carries about six people. */
export const rtc = service<Rtc>({
  createInstance: () => (engine ??= createBrowserEngine()),
  destroyInstance() {
    engine?.destroy()
    engine = undefined
  },
  LocalView: StreamView,
  RemoteView: StreamView,
})
