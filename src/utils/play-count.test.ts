/*
 * Checks the sum of both counters as it is shown: 9000 and 1000 make 10000, where figures in 万
 * begin.
 */
import { expect, test } from 'vitest'
import { playsOf } from './play-count'

test.each([
  [0, 0, '0 '],
  [3, 4, '7 '],
  [3, undefined, '0 '],
  [9999, 0, '9999 '],
  [9000, 1000, '1.00 万'],
  [11_250, 0, '1.13 万'],
  [99_999, 0, '10.00 万'],
])('%s plays and %s views read "%s"', (play_count, view_count, text) => {
  expect(playsOf({ play_count, view_count })).toBe(text)
})
