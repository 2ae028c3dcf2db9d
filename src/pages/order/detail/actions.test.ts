/*
 * Checks the list of actions for bookings in many states, with the clock held at 19:04. The sample
 * class ends at 19:00, so by default it is four minutes over, just inside the five for which a
 * group room stays open. Cases override single fields of the sample booking, and the order of the
 * expected actions counts too.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { BookingOrder } from '@/api/records/bookings'
import { actionsOf } from './actions'

beforeEach(() => {
  // Only Date is faked, so real timers go on; the returned function restores it after each test.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2030, 0, 31, 19, 4) })
  return () => vi.useRealTimers()
})

/** At the studio, in a room, unless said otherwise. */
function booking(status: number | undefined, some: Partial<BookingOrder> = {}, sign_at?: string) {
  // The cancelled item comes first to prove that only the last one decides. `some` is spread at
  // the end and replaces whole fields: a course_detail given there drops the sample's date as
  // well.
  return {
    type: 1,
    classroom_type: 0,
    classroom_id: 11,
    course_class_mode: 3,
    has_order: status === 20 ? 1 : 0,
    is_course_over: false,
    comment_status: 0,
    items:
      status === undefined
        ? []
        : [
            { id: 1, order_id: 1, status: -20 },
            { id: 2, order_id: 1, status, sign_at },
          ],
    course_detail: { date: '2030-01-31', end_at: '2030-01-31 19:00:00' },
    ...some,
  } as BookingOrder
}
const online = { classroom_type: 1, course_class_mode: 1 }
const isOver = { is_course_over: true, comment_status: 1 }
const endedAt = (time: string) =>
  ({ course_detail: { end_at: `2030-01-31 ${time}` } }) as Partial<BookingOrder>

// The room cases sit at the limits. An end at 18:59 is five minutes ago, and 5 < 5 fails, so
// `enter` is gone; a private class that ended at 18:35 is 29 minutes over, and 29 < 30 still
// holds. Just over and without an appraisal, an online class offers nothing although its room is
// open, until a place left brings the footer back.
test.each([
  ['a class in a room of the studio', booking(20), ['cancel']],
  ['a class without a room', booking(20, { classroom_id: 0 }), ['sign', 'cancel']],
  ['an online class', booking(20, online), ['sign', 'cancel']],
  [
    'a private class at home',
    booking(20, { type: 2, course_class_mode: 2, classroom_id: 0 }),
    ['sign', 'cancel'],
  ],
  ['a private class that waits for its coach', booking(5, { type: 2 }), ['cancel']],
  ['a queue place', booking(10), ['leaveQueue']],
  ['a private queue place', booking(10, { type: 2 }), ['leaveQueue']],
  ['an online class that runs', booking(40, online), ['enter']],
  ['an online class, four minutes after', booking(40, { ...online, ...isOver }), ['appraise', 'enter']],
  ['five minutes after', booking(40, { ...online, ...isOver, ...endedAt('18:59:00') }), ['appraise']],
  [
    'a private online class, half an hour after',
    booking(40, { ...online, ...isOver, type: 2, ...endedAt('18:35:00') }),
    ['appraise', 'enter'],
  ],
  ['an appraised class', booking(40, { ...isOver, comment_status: 2 }), ['readAppraisal']],
  ['a class that can no longer be appraised', booking(40, { is_course_over: true }), []],
  ['an online class just over, with no appraisal', booking(40, { ...online, is_course_over: true }), []],
  [
    'the same with a place left',
    booking(40, { ...online, is_course_over: true, has_order: 1 }),
    ['enter', 'cancel'],
  ],
  ['a cancelled class', booking(-20), []],
  ['a booking without items', booking(undefined, { has_order: 1 }), []],
])('%s', (_, order, actions) => {
  expect(actionsOf(order)).toEqual(actions)
})

test('the class chat needs a member who signed in and a chat that is still open', () => {
  // An end at 18:00 is 64 minutes ago, so the room is closed and `discuss` stands without `enter`.
  const signed = booking(40, { ...online, ...isOver, ...endedAt('18:00:00') }, '2030-01-31 17:00:00')
  expect(actionsOf(signed, true)).toEqual(['appraise', 'discuss'])
  expect(actionsOf(signed, false)).toEqual(['appraise'])
  // This booking has no sign_at, so an open chat alone isn't enough.
  expect(actionsOf(booking(20), true)).not.toContain('discuss')
})
