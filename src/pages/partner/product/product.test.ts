/*
 * Checks the price a listed product sells at and the title of a recharge.
 */
import { expect, test } from 'vitest'
import { asListed, rechargeWords, sellingPrice } from './product'

// Cutting the cents yields a number, hence 199 without quotes, while '199.50' has none to cut and
// stays a string.
test.each([
  [1, '199.00', '99.00', 199],
  [3, '199.50', null, '199.50'],
  [2, '199.00', '99.00', 99],
])(
  'a listed product of the kind %i at %s, promoted at %s, sells at %s',
  (business_type, price, discount_price, sold) => {
    expect(sellingPrice(asListed({ id: 1, name: '', business_type, price, discount_price }))).toBe(sold)
  },
)

test.each([
  [1, 30, '30天充值周期'],
  [2, 100, '100点充值点数'],
])('a recharge of the type %i over %i reads %s', (broadcast_type, broadcast_amount, title) => {
  expect(rechargeWords({ broadcast_type, broadcast_amount }).title).toBe(title)
})
