import { expect, test } from 'vitest'
import { cardBalance, cardLimits, cardState } from './course-cards'

test('a card in a list says what is left on it', () => {
  expect(cardBalance({ type: 1, balance: '12.00' })).toBe('12次')
  expect(cardBalance({ type: 2, balance: 30 })).toBe('30天')
})

test('only a card in use has no word for its state', () => {
  expect([10, -30, 99].map(cardState)).toEqual(['', '请假中', '已失效'])
})

test('a rule that is missing or broken limits nothing', () => {
  const limit = { cycle_type: 'day', count: 2 }
  expect(cardLimits({ class_limit: JSON.stringify(limit), time_limit: '[]' })).toEqual({
    classLimit: limit,
    timeLimit: [],
  })
  expect(cardLimits({ class_limit: '{"count":', time_limit: '' })).toEqual({ timeLimit: [] })
})
