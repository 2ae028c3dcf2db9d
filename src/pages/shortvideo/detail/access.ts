/*
 * Decides from the course and the visit what a member may study and what the footer shows; nothing
 * is loaded or kept here.
 */
import { holdsRight } from '@/api/records/courses'
import type { ShortVideoDetail } from '@/api/ShortVideoApi'
import type { CourseVisit } from '@/hooks/courses/use-offered-course'
import { isPaid } from '../course-rules'

type Course = Pick<ShortVideoDetail, 'pay_type' | 'order' | 'practice' | 'user_course'>

/** Whether the member may study every lesson that isn't locked. A right alone isn't enough. */
export const hasAccess = (course: Course, isGift: boolean) =>
  isPaid(course) ? !!course.order || (isGift && !!course.practice) : !!course.practice

type Buttons = 'practise' | 'offer' | 'offerEnded' | 'vipPrice' | 'price'

/**
 * The first match wins: a running offer goes before the VIP price, but an ended one comes after
 * it.
 */
function buttonsOf(course: Course, { isGift, offer, isVip }: CourseVisit): Buttons {
  if (!isPaid(course) || course.order || isGift) return 'practise'
  if (offer === 'running' && !holdsRight(course.user_course)) return 'offer'
  if (isVip) return 'vipPrice'
  return offer === 'ended' ? 'offerEnded' : 'price'
}

export function footerOf(course: Course, visit: CourseVisit) {
  const buttons = buttonsOf(course, visit)
  // The bar goes by the visit's offer, not by the one returned. With a right and a running offer
  // the footer says 'price' and 'none', and still has no bar.
  return {
    buttons,
    showsVipBar: buttons === 'price' && visit.offer === 'none',
    offer: holdsRight(course.user_course) ? 'none' : visit.offer,
  } as const
}
