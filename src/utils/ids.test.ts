/*
 * Checks that ids match across number and text, and that missing ones never match each other.
 */
import { expect, test } from 'vitest'
import { knownId, sameId } from './ids'

test('ids compare as text, and missing ones match nothing', () => {
  expect(sameId(12, '12')).toBe(true)
  expect(sameId('', undefined)).toBe(false)
  expect(sameId('null', null)).toBe(false)
  expect(knownId('undefined')).toBeUndefined()
})
