/**
 * What demo data can show and play. A row names a subject, a film or a sound, and takes the address and the true
 * length from here.
 */

export const subjects = [
  // People
  'woman',
  'man',
  'group',
  'pair',
  'close-up',
  'meditation',
  'woman-face',
  'man-face',
  // Places
  'studio',
  'park',
  'landscape',
  // Things
  'food',
  'tea',
  'props',
  'plant',
  'certificate',
  'medal',
  // What the sounds look like
  'night',
  'rain',
  'breath',
  'mist',
  'candle',
  'forest',
  'sea',
  'bowl',
] as const
export type Subject = (typeof subjects)[number]

/** The size of a picture that nobody asks a size of. */
export const shapes = {
  landscape: [800, 600],
  wide: [960, 540],
  square: [600, 600],
  portrait: [600, 800],
} as const
export type Shape = keyof typeof shapes

/** A picture of a subject. Each number is another picture, and always the same one. */
export const pictureOf = (subject: Subject, number = 0, shape: Shape = 'landscape') =>
  `oss://picture/${subject}/${shape}-${number}.jpg`

/** A certificate of honour, made out to somebody: every third is one. */
export const certificateFor = (name: string, number: number) =>
  `oss://picture/certificate/landscape-${name.replace(/[^\p{L}\p{N}]/gu, '')}-${number * 3 + 2}.jpg`

/** The films in `data`. `scripts/make-films.js` makes them to these measures. */
export const films = {
  flow: { seconds: 120, width: 640, height: 360 },
  stretch: { seconds: 180, width: 640, height: 360 },
  class: { seconds: 60, width: 640, height: 360 },
  upright: { seconds: 60, width: 360, height: 640 },
  breathing: { seconds: 24, width: 640, height: 360 },
}
export type FilmName = keyof typeof films

export const filmOf = (name: FilmName) => ({ url: `oss://film/${name}.mp4`, ...films[name] })

/** The sounds, with their seconds. Each is a subject of pictures too. */
export const sounds = {
  night: 180,
  rain: 180,
  breath: 60,
  mist: 120,
  candle: 120,
  forest: 120,
  sea: 180,
  bowl: 60,
} satisfies Partial<Record<Subject, number>>
export type SoundName = keyof typeof sounds

/** Tracks that share a sound differ by their number: in pitch, in their cover and in their address. */
export const soundOf = (name: SoundName, number = 0) => ({
  url: `oss://sound/${name}-${number}.mp3`,
  seconds: sounds[name],
  cover: pictureOf(name, number, 'square'),
})
