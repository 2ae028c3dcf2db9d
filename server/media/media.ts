import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { chanceOf, pick } from '../chance.ts'

/** The one film of the demo, for every lesson and clip. */
const film = join(import.meta.dirname, 'data/breathing.mp4')

/** What an address of the object store plays, by its ending; nothing for a picture. */
export async function mediaAt(path: string) {
  if (/\.(mp4|mov)$/i.test(path)) return { bytes: await readFile(film), type: 'video/mp4' }
  if (/\.(mp3|m4a|aac|wav)$/i.test(path)) return { bytes: tone(path), type: 'audio/wav' }
}

const rate = 11025
const seconds = 30

/** A singing bowl, struck every few seconds and fading: each address sounds in a pitch of its own. */
function tone(path: string) {
  const samples = rate * seconds
  const root = pick(chanceOf(path), [174.6, 196, 220, 261.6])
  const partials = [
    [1, 0.5],
    [1.004, 0.3],
    [2.71, 0.16],
    [5.2, 0.05],
  ] as const
  const file = Buffer.alloc(44 + samples * 2)
  file.write('RIFF', 0)
  file.writeUInt32LE(36 + samples * 2, 4)
  file.write('WAVEfmt ', 8)
  file.writeUInt32LE(16, 16)
  file.writeUInt16LE(1, 20)
  file.writeUInt16LE(1, 22)
  file.writeUInt32LE(rate, 24)
  file.writeUInt32LE(rate * 2, 28)
  file.writeUInt16LE(2, 32)
  file.writeUInt16LE(16, 34)
  file.write('data', 36)
  file.writeUInt32LE(samples * 2, 40)
  for (let i = 0; i < samples; i++) {
    const since = (i / rate) % 7.5
    const strike = Math.min(1, since * 40) * Math.exp(-since * 0.55)
    const wave = partials.reduce(
      (sum, [ratio, share]) =>
        sum + share * Math.exp(-since * ratio * 0.2) * Math.sin((2 * Math.PI * root * ratio * i) / rate),
      0,
    )
    file.writeInt16LE(Math.round(wave * strike * 20000), 44 + i * 2)
  }
  return file
}
