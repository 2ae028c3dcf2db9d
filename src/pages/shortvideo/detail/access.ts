import { holdsRight, type OfferState } from '@/api/records/courses'
import type { ShortVideoDetail } from '@/api/ShortVideoApi'
import { isPaid } from '../course-rules'

type Course = Pick<ShortVideoDetail, 'pay_type' | 'order' | 'practice' | 'user_course'>

/** How the member has come to the course, and who they are. */
export interface Visit {
  /** From a gift pack. */
  isGift: boolean
  offer: OfferState
  isVip: boolean
}

/** Whether the member may study every lesson that isn't locked. A right alone isn't enough. */
export const hasAccess = (course: Course, isGift: boolean) =>
  isPaid(course) ? !!course.order || (isGift && !!course.practice) : !!course.practice

export type Buttons = 'practise' | 'offer' | 'offerEnded' | 'vipPrice' | 'price'

function buttonsOf(course: Course, { isGift, offer, isVip }: Visit): Buttons {
  if (!isPaid(course) || course.order || isGift) return 'practise'
  if (offer === 'running' && !holdsRight(course.user_course)) return 'offer'
  if (isVip) return 'vipPrice'
  return offer === 'ended' ? 'offerEnded' : 'price'
}

export function footerOf(course: Course, visit: Visit) {
  const buttons = buttonsOf(course, visit)
  return {
    buttons,
    showsVipBar: buttons === 'price' && visit.offer === 'none',
    offer: holdsRight(course.user_course) ? 'none' : visit.offer,
  } as const
}
