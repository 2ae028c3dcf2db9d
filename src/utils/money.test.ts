import { expect, test } from 'vitest'
import { formatMoney, fromCents, readAmount, toCents } from './money'

test('sums in cents are exact', () => {
  expect(fromCents(toCents('0.1') + toCents(0.2))).toBe(0.3)
  expect(fromCents(toCents('19.99') * 3)).toBe(59.97)
})

test('a missing price is not free', () => {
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

test('only digits with at most two decimals are a typed sum', () => {
  expect(['0', '88', '88.5', '1000.05'].map(readAmount)).toEqual([0, 88, 88.5, 1000.05])
  const others = [
    '',
    ' ',
    '1,000',
    '1 000',
    '1e3',
    '10.999',
    '0.005',
    '1.',
    '-5',
    '+5',
    '0x10',
    '１０',
    '12元',
  ]
  expect(others.filter((typed) => !isNaN(readAmount(typed)))).toEqual([])
})
