import type { Amount } from '../types'

/** One quality of a video or audio. Each player knows which of a list it plays. */
export interface PlayRendition {
  PlayURL: string
  /** Pixels. */
  Width?: Amount
  Height?: Amount
  /** Seconds. */
  Duration?: Amount
}

/** The turn of the picture in full screen: only an upright film stays upright. */
export const directionOf = (rendition?: PlayRendition) =>
  Number(rendition?.Height) > Number(rendition?.Width) ? 0 : -90

/** For a large screen: the third quality, or the highest of fewer. */
export const bestRendition = (renditions: PlayRendition[]): PlayRendition | undefined =>
  renditions[Math.min(2, renditions.length - 1)]
