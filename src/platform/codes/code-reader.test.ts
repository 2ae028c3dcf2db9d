/*
 * Draws codes as pixels and checks that `readCode` gives back their text, or null for bars that
 * are no code.
 */
import { encode } from 'uqr'
import { expect, test } from 'vitest'
import { readCode } from './code-reader'

const square = 4

/** A picture of dark and light squares. */
function draw(rows: boolean[][]) {
  const [width, height] = [rows[0]!.length * square, rows.length * square]
  // One integer holds a pixel's four bytes: on a little-endian machine 0xffffff becomes 255, 255,
  // 255 and alpha 0.
  const colours = Int32Array.from({ length: width * height }, (_, at) => {
    const [x, y] = [at % width, Math.floor(at / width)].map((place) => Math.floor(place / square))
    return rows[y!]![x!] ? 0 : 0xffffff
  })
  return { data: new Uint8ClampedArray(colours.buffer), width, height } as ImageData
}

/**
 * Nine light columns on each side let a reader find the edges. The 95 bits of an EAN-13 make 113
 * columns, 452 px wide.
 */
const bars = (bits: string) =>
  Array<boolean[]>(20).fill([...`000000000${bits}000000000`].map((bit) => bit === '1'))

test.each([
  [
    'a QR code',
    encode('https://lumora.test/sign?id=12', { border: 4 }).data,
    'https://lumora.test/sign?id=12',
  ],
  [
    'an EAN-13',
    bars('10100011010100111010111101111010001001011001101010100001010000101000010111010010000101100110101'),
    '4006381333931',
  ],
  ['an EAN-8', bars('1010111011011110101100010011001010101000010100111010000101000100101'), '73513537'],
  ['no code', bars('0101'), null],
])('%s is read', (_, rows, text) => {
  expect(readCode(draw(rows))).toBe(text)
})
