import { expect, test } from 'vitest'
import { purchaseTitle } from './purchase-result'

test.each([
  // status, of a card, of any other order
  [10, '支付成功', '支付中'],
  [8, '支付中', '查询超时'],
  [15, '查询超时', '支付成功'],
  [18, '分期中', '分期中'],
  [0, '查询超时', '查询超时'],
])('status %i when the wait is over', (status, card, other) => {
  expect([100, 20].map((type) => purchaseTitle({ type, status, hall_id: 1 }))).toEqual([card, other])
})
