/*
 * Pins the wording of course cards and the reading of their JSON rules, which are parsed first and
 * then put into sentences.
 */
import { expect, test } from 'vitest'
import { cardBalance, cardLimits, cardRules, cardState } from './course-cards'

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
  // `toEqual` ignores keys that are undefined, so the `classLimit` that the result still carries
  // needs no mention.
  expect(cardLimits({ class_limit: '{"count":', time_limit: '' })).toEqual({ timeLimit: [] })
  // Both texts parse but have the wrong shape: an array has no `count`, and an object is no list.
  expect(cardLimits({ class_limit: '[]', time_limit: '{}' })).toEqual({ timeLimit: [] })
})

test('rules are put into words, and those that are 0 are left out', () => {
  const hours = { start_time: '06:00', end_time: '09:00' }
  const card = {
    course_type: 2,
    max_companion: 0,
    max_order: 3,
    class_limit: JSON.stringify({ cycle_type: 'month', count: 8 }),
    time_limit: JSON.stringify([
      { cycle_type: 'week', week_day: 7, ...hours },
      { cycle_type: 'month', month_day: 15, ...hours },
    ]),
  }
  // The `max_companion` of 0 falls to `filter(Boolean)`; `week_day` 7 picks index 6 of the weekday
  // characters, 日.
  expect(cardRules(card)).toEqual({
    rules: ['限私教课预约使用', '可提前预约3节课', '每月可上8节课'],
    times: ['每周星期日 06:00-09:00的课程。', '每月15号 06:00-09:00的课程。'],
  })
})
