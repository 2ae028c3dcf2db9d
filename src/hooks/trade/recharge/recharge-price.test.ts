import { expect, test } from 'vitest'
import { rechargePrice } from './recharge-price'

test.each([
  ['68.00', 0, undefined, { toPay: '68' }],
  [null, 0, undefined, { toPay: '0' }],
  ['68.00', 0.8, undefined, { list: '68', toPay: '54.40', vipSaving: '13.60' }],
  ['68.00', 0.8, { type: 1, discount: '50.00' }, { toPay: '4.40', couponSaving: '50.00' }],
  ['68.00', 0.8, { type: 5, discount: 0.8 }, { toPay: '43.52', couponSaving: '10.88' }],
  ['30.00', 0, { type: 1, discount: '50.00' }, { toPay: '0.00', couponSaving: '30.00' }],
] as const)('%s yuan at the ratio %s with the coupon %o', (price, ratio, coupon, shown) => {
  expect(rechargePrice({ price }, ratio, coupon)).toMatchObject(shown)
})
