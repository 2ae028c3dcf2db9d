import type { PlayRendition } from '../../../src/api/records/renditions.ts'
import type { Studio } from '../../core.ts'
import { filmOf, films, soundOf, sounds, type FilmName, type SoundName } from '../../media/library.ts'

/** The demo has each film once; its three qualities differ in their address and their stated size. */
export function renditionsOf(name: FilmName): PlayRendition[] {
  const { url, seconds, width, height } = filmOf(name)
  return [480, 720, 1080].map((lines) => {
    const scale = lines / Math.min(width, height)
    return {
      PlayURL: `${url}?lines=${lines}`,
      Width: Math.round(width * scale),
      Height: Math.round(height * scale),
      Duration: seconds,
    }
  })
}

/** The video store. An id is the name of a film, "flow", or of a sound with its number, "rain-3". */
export function renditions({ post }: Studio) {
  post<{ ali_video_id: string }>('shortvideo/follow-course/video', ({ body }): PlayRendition[] => {
    const [name = '', number] = String(body.ali_video_id).split('-')
    if (Object.hasOwn(films, name)) return renditionsOf(name as FilmName)
    if (!Object.hasOwn(sounds, name)) return []
    const { url, seconds } = soundOf(name as SoundName, Number(number) || 0)
    return [{ PlayURL: url, Duration: seconds }]
  })
}
