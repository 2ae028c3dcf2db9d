/*
 * Checks that prices survive the way through cents, how they are shown, and which typed texts
 * count as a sum.
 */
import { expect, test } from 'vitest'
import { formatMoney, fromCents, isMisleading, readAmount, toCents } from './money'

test('sums in cents are exact', () => {
  expect(fromCents(toCents('0.1') + toCents(0.2))).toBe(0.3)
  expect(fromCents(toCents('19.99') * 3)).toBe(59.97)
})

test('a missing price is not free', () => {
  // NaN equals nothing, itself included, so a missing price can't pass for 0.
  expect(toCents('') === 0 || toCents(undefined) === 0).toBe(false)
  expect(toCents('0.00')).toBe(0)
})

test.each([
  [12.5, '12.5'],
  [9.999, '10'],
  ['3.00', '3'],
  [0, '0'],
  ['', ''],
])('%s is shown as "%s"', (yuan, text) => {
  expect(formatMoney(yuan)).toBe(text)
})

test('a plain number is a sum, however it was written; what only looks like one is misleading', () => {
  expect(['0', '100.', '.5', '88.500', '1089.1000000000001'].map(readAmount)).toEqual([
    0, 100, 0.5, 88.5, 1089.1000000000001,
  ])
  const others = ['1,000', '1 000', '1e3', '0x10', '12万', '', 'abc', '１０']
  expect(others.map(readAmount)).toEqual(others.map(() => NaN))
  // The last three are no sums either, but `parseFloat` finds no number in them, so they mislead
  // nobody.
  expect(others.filter(isMisleading)).toEqual(['1,000', '1 000', '1e3', '0x10', '12万'])
})
