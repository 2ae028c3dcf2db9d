import { describe, expect, test } from 'vitest'
import { filmOf, films, pictureOf, soundOf, sounds, subjects } from './library.ts'
import type { FilmName, Shape, SoundName, Subject } from './library.ts'
import { drawPicture } from './pictures/index.ts'
import { mediaAt } from './playable.ts'

const pathOf = (url: string) => url.replace('oss://', '')
const bytesAt = async (url: string) => Buffer.from((await mediaAt(pathOf(url)))!.bytes)
const drawn = (subject: Subject, number: number, shape?: Shape) =>
  drawPicture(pathOf(pictureOf(subject, number, shape)))

describe('what a record says of a length is true', () => {
  test.each(Object.keys(films) as FilmName[])('film %s', async (name) => {
    const { url, seconds } = filmOf(name)
    const file = await bytesAt(url)
    const header = file.indexOf('mvhd')
    // Counted from the letters mvhd, the time scale stands at 16 and the duration at 20 in version
    // 0 of this box: 24000 units at 1000 a second are 24 seconds. The match allows half a second.
    expect(file.readUInt32BE(header + 20) / file.readUInt32BE(header + 16)).toBeCloseTo(seconds, 0)
  })

  test.each(Object.keys(sounds) as SoundName[])('sound %s', async (name) => {
    const { url, seconds } = soundOf(name, 1)
    const file = await bytesAt(url)
    // A WAV header of 44 bytes holds the bytes per second at 28: at 22050, 1323000 bytes of sound
    // last 60 seconds.
    expect((file.length - 44) / file.readUInt32LE(28)).toBe(seconds)
  })
})

test('each subject and each number is a picture of its own', () => {
  const pictures = subjects.flatMap((subject) => [drawn(subject, 1), drawn(subject, 2)])
  expect(pictures.join()).not.toMatch(/NaN|undefined/)
  // The sounds whose scene has no chance in it look the same under every number.
  expect(pictures.length - new Set(pictures).size).toBeLessThanOrEqual(4)
})

test('people keep their clothes in every shape', () => {
  const colours = (shape: Shape) => new Set(drawn('group', 3, shape).match(/#[0-9A-F]{6}/g))
  expect(colours('wide')).toEqual(colours('portrait'))
})
