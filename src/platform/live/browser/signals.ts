import type { StreamType } from '../rtc-engine.ts'

/** What the browsers in a room and the studio's server tell each other, on the socket's channel "rtc". */

/** Which of somebody's devices are on. */
export interface Published {
  audio: boolean
  video: boolean
}

/** From one browser to another. The server passes it on unread. */
export type PeerSignal =
  | { description: RTCSessionDescriptionInit }
  | { candidate: RTCIceCandidateInit }
  /** The pictures that the sender has a view of. */
  | { wants: StreamType[] }

export type ToRoom =
  | { type: 'enter'; roomId: number; userId: string }
  | { type: 'publish'; published: Published }
  | { type: 'signal'; to: string; signal: PeerSignal }

export type FromRoom =
  | { type: 'entered'; others: { userId: string; published: Published }[] }
  /** Not let in, or put out since the same user came in by another line. */
  | { type: 'refused' }
  | { type: 'came'; userId: string }
  | { type: 'left'; userId: string }
  | { type: 'publishes'; userId: string; published: Published }
  | { type: 'signal'; from: string; signal: PeerSignal }
