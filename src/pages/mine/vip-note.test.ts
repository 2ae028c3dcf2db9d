/*
 * Joins the parts of the note into one line and checks it around the borders at 4 and 0 days.
 */
import { expect, test } from 'vitest'
import { vipNote } from './vip-note'

test.each([
  [5, '有效期至 2030-06-01'],
  [4, '您的会员将在4天后到期，请及时续费'],
  [1, '您的会员将在1天后到期，请及时续费'],
  [0, '您的会员已过期'],
  [-2, '您的会员已过期2天'],
])('with %i days left it says %s', (vipTime, line) => {
  const { text, days = '', rest = '' } = vipNote({ vipTime, vip_effective_date: '2030-06-01' })
  expect(text + days + rest).toBe(line)
})
