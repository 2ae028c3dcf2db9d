import { shallowReactive } from 'vue'

export interface Shown {
  stream: MediaStream
  /** People know their own face from the mirror. */
  isMirrored?: boolean
}

/** What each view shows, by its id. The engine writes and the views follow, so neither has to come first. */
export const views = shallowReactive(new Map<string, Shown>())
