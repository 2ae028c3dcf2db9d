/*
 * Pins who may study a course, what its footer offers, and when an offer runs. The cases are plain
 * tables of course and visit, with dates counted from today so that they don't go stale.
 */
import { expect, test } from 'vitest'
import { offerState, type CoursePractice } from '@/api/records/courses'
import { formatTime } from '@/utils/time'
import type { CourseVisit } from '@/hooks/courses/use-offered-course'
import { footerOf, hasAccess } from './access'

const inDays = (days: number) => formatTime(Date.now() + days * 86_400_000, 'YYYY-MM-DD HH:mm:ss')
const practice = {} as CoursePractice
const order = { id: 1 }
/**
 * A right that ends in so many days; a negative number makes one that has run out.
 */
const right = (days: number) => ({ user_course: { course_id: 1, effective_time: inDays(days) } })

// A gift needs a practice as well, and a right of three more days opens nothing by itself. Type 0
// isn't paid, so the practice decides and the order counts for nothing.
test.each([
  [{ pay_type: 1, order }, false, true],
  [{ pay_type: 1, practice }, false, false],
  [{ pay_type: 1, practice }, true, true],
  [{ pay_type: 1, ...right(3) }, true, false],
  [{ pay_type: 2, practice }, false, true],
  [{ pay_type: 0, order }, false, false],
])('access to %j, as a gift %s: %s', (course, isGift, expected) => {
  expect(hasAccess(course, isGift)).toBe(expected)
})

// A right that ran out yesterday lets the offer show again. One that lasts until tomorrow hides
// it, yet the VIP bar stays away, because the visit still has a running offer.
test.each<[object, Partial<CourseVisit>, string, boolean, string]>([
  [{}, {}, 'price', true, 'none'],
  [{}, { isVip: true }, 'vipPrice', false, 'none'],
  [{}, { isGift: true }, 'practise', false, 'none'],
  [{ pay_type: 2 }, {}, 'practise', false, 'none'],
  [{}, { offer: 'running', isVip: true }, 'offer', false, 'running'],
  [right(-1), { offer: 'running' }, 'offer', false, 'running'],
  [right(1), { offer: 'running' }, 'price', false, 'none'],
  [{}, { offer: 'ended' }, 'offerEnded', false, 'ended'],
  [{}, { offer: 'ended', isVip: true }, 'vipPrice', false, 'ended'],
])('the footer of %j for %j', (course, visit, buttons, showsVipBar, offer) => {
  const footer = footerOf(
    { pay_type: 1, ...course },
    { isGift: false, offer: 'none', isVip: false, ...visit },
  )
  expect(footer).toEqual({ buttons, showsVipBar, offer })
})

// A status of -1 ends an offer even within its days.
test.each([
  [1, 2, 1, 'none'],
  [-1, 1, 1, 'running'],
  [-1, 1, -1, 'ended'],
  [-2, -1, 1, 'ended'],
])('an offer from day %i to day %i with status %i is %s', (from, until, status, state) => {
  const offer = { start_time: inDays(from), end_time: inDays(until), status, price: 1, valid_days: 1 }
  expect(offerState(offer)).toBe(state)
})
