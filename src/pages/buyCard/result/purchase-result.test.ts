import { expect, test } from 'vitest'
import { isBought } from '@/hooks/trade/cards/card-orders'
import { purchaseResult } from './purchase-result'

test.each([
  // status, of a card, of any other order
  [10, '支付成功', '支付中'],
  [8, '支付中', '查询超时'],
  [15, '查询超时', '支付成功'],
  [18, '分期中', '分期中'],
  [0, '查询超时', '查询超时'],
])('status %i when the wait is over', (status, card, other) => {
  const titles = [100, 20].map((type) => {
    const answer = { type, status, hall_id: 1 }
    return purchaseResult({ answer, left: 0, waiting: false, settled: isBought(answer) }, false).title
  })
  expect(titles).toEqual([card, other])
})

test('whoever cancelled the payment is told so at once, and of money that arrives after all', () => {
  const unpaid = { type: 100, status: 8, hall_id: 1 }
  const wait = { left: 58, waiting: true, settled: false }
  expect(purchaseResult({ ...wait, answer: unpaid }, false).title).toBe('确认购买结果')
  expect(purchaseResult({ ...wait, answer: unpaid }, true).title).toBe('尚未支付')
  const paid = { ...unpaid, status: 10 }
  expect(purchaseResult({ ...wait, answer: paid, settled: isBought(paid) }, true).title).toBe('支付成功')
})
