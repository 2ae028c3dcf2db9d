/*
 * Pins how coupons read and what they save: each row is prepared for display to check its words,
 * while the saving is worked out from the untouched coupon.
 */
import { expect, test } from 'vitest'
import { couponSaving, couponValidity, couponValue, prepareCouponsForDisplay } from './coupons'

test.each([
  [{ type: 1, discount: '20.00' }, '¥20', 20_00],
  [{ type: 1, discount: 9.5 }, '¥9.5', 9_50],
  [{ type: 1, discount: 100 }, '¥100', 88_00],
  [{ type: 4, discount: '1.00' }, '1', 88_00],
  [{ type: 5, discount: 0.85 }, '8.5折', 13_20],
  [{ type: 5, discount: '0.68' }, '6.8折', 28_16],
])('%o reads "%s" and takes off %i cents of 88 yuan', (coupon, words, cents) => {
  const { sign = '', text, unit = '' } = couponValue(prepareCouponsForDisplay([coupon])[0]!)
  expect(sign + text + unit).toBe(words)
  // Needs the raw rate: 0.85 leaves 7480 of 8800 cents to pay, so 1320 come off; the prepared 8.5
  // would give a negative saving.
  expect(couponSaving(coupon, '88.00')).toBe(cents)
})

test('a coupon runs between two dates or for some days', () => {
  expect(couponValidity({ effective_time: '2030-01-01', expiration_time: '2030-01-31' })).toEqual([
    '有效期：2030-01-01-',
    '2030-01-31',
  ])
  expect(couponValidity({ effective_days: 30 })).toEqual(['有效期：30天'])
})
