/** A TV in the member's network. */
export interface Renderer {
  name: string
  udn: string
}

/** 0 still searching, 1 all that were found so far, 2 finished. */
export type SearchReport = { code: 0 | 2 } | { code: 1; result?: Renderer[] }

export type TransportState = 'PLAYING' | 'PAUSED_PLAYBACK' | 'STOPPED' | (string & {})

/** The place is in the TV's own unit: it is only handed back. */
export type PlayReport = { code: 1; result: TransportState } | { code: 7; result: unknown }

/** Sends a video to a TV by DLNA. Listeners hear until the function that comes back is called. */
export interface Casting {
  startSearch(hear: (report: SearchReport) => void): () => void
  /** The TV has taken it at code 0 with "播放成功". */
  playVideo(
    media: { udn: string; mediaURL: string },
    hear: (outcome: { code: number; desc: string }) => void,
  ): void
  setPlayMonitor(hear: (report: PlayReport) => void): () => void
  /** Both are answered through the monitor. */
  getTransportState(): void
  getPositionInfo(): void
  resumeVideo(position: unknown): void
  pauseVideo(): void
  stopVideo(): void
}
