/*
 * Checks by table which action and offer a course's footer shows, and until when a VIP right
 * holds.
 */
import { expect, test } from 'vitest'
import { formatTime } from '@/utils/time'
import type { CourseVisit } from '@/hooks/courses/use-offered-course'
import { gateOf, isFollowVip } from './gate'

const day = (days: number) => formatTime(Date.now() + days * 86_400_000)
const right = (effective_time?: string) => ({ user_course: { course_id: 1, effective_time } })

// Each row changes a course with pay_type 2 and a plain visitor. A running offer comes before the
// VIP demand, but a right already held hides it; one that ran out yesterday counts for nothing.
test.each<[object, Partial<CourseVisit>, string, string]>([
  [{}, {}, 'vip', 'none'],
  [{}, { isGift: true }, 'start', 'none'],
  [{}, { isVip: true, offer: 'running' }, 'start', 'none'],
  [{ pay_type: 1 }, {}, 'start', 'none'],
  [{ pay_type: 0 }, { offer: 'running' }, 'claim', 'running'],
  [{}, { offer: 'ended' }, 'vip', 'ended'],
  [right(), { offer: 'running' }, 'start', 'none'],
  [right(day(2)), {}, 'start', 'none'],
  [right(day(-1)), {}, 'vip', 'none'],
])('a VIP course with %j, for %j: %s', (course, visit, action, offer) => {
  const gate = gateOf({ pay_type: 2, ...course }, { isGift: false, isVip: false, offer: 'none', ...visit })
  expect(gate).toEqual({ action, offer })
})

// Both are needed, the date and the right: nine days left with right 0 still fail, while a date of
// today passes.
test.each([
  [day(0), 1, true],
  [day(-2), 1, false],
  [day(9), 0, false],
  [null, 1, false],
])('VIP until %s, with the right %i: %s', (vip_effective_date, shortvideo_follow_course, expected) => {
  expect(isFollowVip({ vip_effective_date, shortvideo_follow_course })).toBe(expected)
})
