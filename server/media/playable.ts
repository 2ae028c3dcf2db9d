import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { films, sounds, type SoundName } from './library.ts'
import { synthesise } from './synthesiser.ts'

/** A player asks for one sound many times over, piece by piece. */
const made = new Map<string, Uint8Array<ArrayBuffer>>()
const pitches = [196, 174.6, 220, 261.6]

/** What an address of the object store plays; nothing for a picture. Unknown names get the shortest of their kind. */
export async function mediaAt(path: string) {
  const [, name = '', number = 0] = /([a-z]+)(?:-(\d+))?\.\w+$/.exec(path) ?? []
  if (/\.(mp4|mov)$/i.test(path)) {
    const film = Object.hasOwn(films, name) ? name : 'breathing'
    return { bytes: await readFile(join(import.meta.dirname, `data/${film}.mp4`)), type: 'video/mp4' }
  }
  if (/\.(mp3|m4a|aac|wav)$/i.test(path)) {
    const sound = Object.hasOwn(sounds, name) ? (name as SoundName) : 'bowl'
    const pitch = pitches[Number(number) % pitches.length]!
    const key = `${sound} ${pitch}`
    if (!made.has(key)) made.set(key, synthesise(sound, sounds[sound], pitch))
    return { bytes: made.get(key)!, type: 'audio/wav' }
  }
}
