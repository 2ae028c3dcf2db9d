/*
 * Computes sounds sample by sample and packs them into a WAV file. A name and a pitch select a
 * function from time to level; synthesise calls it once for each sample, in order of time. That
 * order matters, because the noise sources remember their last level.
 */
import { chanceOf } from '../chance.ts'
import type { SoundName } from './library.ts'

/** How far the air is moved at a second, from -1 to 1. */
type Wave = (time: number) => number

/**
 * Samples a second, so tones above 4000 Hz cannot be represented.
 */
const rate = 8000

const sine = (hertz: number, time: number) => Math.sin(2 * Math.PI * hertz * time)

/** From 0 up to 1 and back, once in so many seconds. */
const swell = (seconds: number, time: number) => Math.sin((Math.PI * time) / seconds) ** 2

/** Dull near a brightness of 0, hissing near 1. */
function noise(brightness: number) {
  const chance = chanceOf(String(brightness))
  let level = 0
  return () => {
    // Moves part of the way to a new random level: at a brightness of 0.5, from 0.2 towards 1
    // gives 0.6. Small steps sound dull and come out quieter, which the division below makes up
    // for.
    level += brightness * (chance() * 2 - 1 - level)
    return level / Math.sqrt(brightness) / 2
  }
}

/** Struck once in so many seconds, and fading. */
function struck(pitch: number, every: number, time: number) {
  const since = time % every
  const tone = 0.5 * sine(pitch, time) + 0.3 * sine(pitch * 1.004, time)
  const overtone = 0.16 * Math.exp(-since / 2) * sine(pitch * 2.71, time)
  // The rise takes 1/40 of a second, which avoids a click, and by the next stroke exp(-5) leaves
  // under 1 percent.
  return Math.min(1, since * 40) * Math.exp((-since * 5) / every) * (tone + overtone)
}

const chord = (pitch: number, time: number) =>
  (sine(pitch, time) +
    sine(pitch * 1.5, time) * swell(11, time) +
    sine(pitch * 1.25, time) * swell(17, time)) /
  3

/** A few quick notes that glide upwards, then silence. */
function chirps(pitch: number, every: number, time: number) {
  const note = (time % every) % 0.15
  return time % every < 0.6 ? swell(0.15, note) * sine(pitch * (1 + note * 2), note) : 0
}

const melody = [2, 2.25, 3, 2.5, 1.5, 2.25, 1.67]

function waveOf(name: SoundName, pitch: number): Wave {
  const wind = noise(0.04)
  const hiss = noise(0.5)
  const waves: Record<SoundName, Wave> = {
    bowl: (time) => struck(pitch, 7.5, time),
    rain: (time) => hiss() * (0.4 + 0.1 * swell(13, time)) + 0.3 * wind(),
    sea: (time) => wind() * (0.25 + 0.8 * swell(9, time)) + 0.2 * hiss() * swell(9, time - 1) ** 3,
    breath: (time) => 0.6 * wind() * swell(5, time) + 0.25 * chord(pitch, time) * swell(10, time),
    night: (time) => 0.3 * chord(pitch / 2, time) + 0.04 * chirps(2600, 2.4, time),
    forest: (time) => 0.3 * wind() + 0.14 * chirps(pitch * 9, 3.7, time) + 0.1 * chirps(pitch * 6, 5.9, time),
    // The note changes every 3 seconds, just when a new stroke starts from silence, so the jump in
    // pitch is not heard.
    mist: (time) =>
      0.15 * wind() + 0.45 * struck(pitch * melody[Math.floor(time / 3) % melody.length]!, 3, time),
    candle: (time) => 0.35 * chord(pitch, time) + 0.6 * hiss() ** 9,
  }
  return waves[name]
}

/** A sound as a WAV file, one channel of 16 bits. */
export function synthesise(name: SoundName, seconds: number, pitch: number) {
  const wave = waveOf(name, pitch)
  const samples = rate * seconds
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
  for (let index = 0; index < samples; index++) {
    const time = index / rate
    const fadeOut = Math.min(1, (seconds - time) / 2)
    // tanh keeps any sum of waves between -1 and 1, so the sample stays within 20000 and fits 16
    // bits.
    file.writeInt16LE(Math.round(Math.tanh(wave(time) * fadeOut) * 20000), 44 + index * 2)
  }
  return file
}
