/*
 * Compares versions of unequal length and with odd parts.
 */
import { expect, test } from 'vitest'
import { compareVersion } from './version'

test.each([
  ['1.2.0', '1.2', 0],
  ['1.2.0.1', '1.2', 1],
  ['1.2', '1.2.0.1', -1],
  ['1.10', '1.9', 1],
  ['2.0', '10.0', -1],
  ['1.beta.3', '1.0.2', 1],
  [undefined, undefined, 0],
])('%s against %s: %i', (first, second, result) => {
  // "beta" gives NaN, which decides nothing, so 3 against 2 does.
  expect(compareVersion(first, second)).toBe(result)
})
