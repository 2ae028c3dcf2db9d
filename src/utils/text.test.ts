/*
 * Runs the text helpers on fixed inputs, empty ones among them.
 */
import { expect, test } from 'vitest'
import { distanceText, maskOwnPhone, parseJson } from './text'

test('distances', () => {
  // 0.999 is rounded to "1.00" before the unit is chosen, so it reads 1.00km and not 1000m.
  expect([0.05, 0.53, '0.999', 12.3, ''].map(distanceText)).toEqual(['50m', '530m', '1.00km', '12.30km', ''])
})

test('JSON in a text field', () => {
  expect(parseJson('[3,8]', [])).toEqual([3, 8])
  expect(parseJson('', [])).toEqual([])
  expect(parseJson('{broken', null)).toBeNull()
})

test("a member's own phone number, if there is one", () => {
  expect(['13800000005', '138000', null].map(maskOwnPhone)).toEqual(['138****0005', '138****', ''])
})
