/*
 * Runs a table of prices, VIP ratios and coupons through `rechargePrice` and compares only the
 * fields that each row names.
 */
import { expect, test } from 'vitest'
import { rechargePrice } from './recharge-price'

// 68.00 at 0.8 is 5440 cents; a type 1 coupon of 50.00 leaves 440, shown as 4.40.
test.each([
  ['68.00', 0, undefined, { toPay: '68' }],
  [null, 0, undefined, { toPay: '0' }],
  ['68.00', 0.8, undefined, { list: '68', toPay: '54.40', save_price: '13.60' }],
  ['68.00', 0.8, { type: 1, discount: '50.00' }, { toPay: '4.40', coupon_privilege_price: '50.00' }],
  ['68.00', 0.8, { type: 5, discount: 0.8 }, { toPay: '43.52', coupon_privilege_price: '10.88' }],
  ['30.00', 0, { type: 1, discount: '50.00' }, { toPay: '0.00', coupon_privilege_price: '30.00' }],
] as const)('%s yuan at the ratio %s with the coupon %o', (price, ratio, coupon, shown) => {
  expect(rechargePrice({ price }, ratio, coupon)).toMatchObject(shown)
})
