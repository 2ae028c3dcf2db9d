/*
 * Checks gateOf row by row: each names an audio, how its listener differs from a plain member, and
 * the gate expected.
 */
import { expect, test } from 'vitest'
import { gateOf, type Gate, type Listener } from './gate'

const free = { pay_type: 0 }
const paid = { pay_type: 2 }
/**
 * Stays a paid audio, so that for a member without VIP only the right can open the gate.
 */
const heldUntil = (effective_time: string | null) => ({
  ...paid,
  user_course: { course_id: 9, effective_time },
})

// The years 2999 and 2020 keep the rows true whatever today's date.
test.each<[string, Parameters<typeof gateOf>[0], Partial<Listener>, Gate]>([
  ['a free audio', free, {}, 'open'],
  ['a visitor', free, { isLogin: false }, 'login'],
  ['a paid audio', paid, {}, 'vip'],
  ['a VIP, whatever the offer', paid, { isVip: true, offer: 'ended' }, 'open'],
  ['a right without end', heldUntil(null), { offer: 'running' }, 'open'],
  ['a right that runs', heldUntil('2999-01-01 00:00:00'), {}, 'open'],
  ['a right that has run out', heldUntil('2020-01-01 00:00:00'), {}, 'vip'],
  ['the same with an offer', heldUntil('2020-01-01 00:00:00'), { offer: 'running' }, 'claim'],
  ['a free audio whose offer has ended', free, { offer: 'ended' }, 'open'],
  ['an offer that has ended', paid, { offer: 'ended' }, 'offerEnded'],
])('%s', (_, audio, listener, gate) => {
  // The row's listener is spread last to override these defaults.
  expect(gateOf(audio, { isLogin: true, isVip: false, offer: 'none', ...listener })).toBe(gate)
})
