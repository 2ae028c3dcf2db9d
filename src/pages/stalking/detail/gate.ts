import type { FollowDetail } from '@/api/FollowCourseApi'
import { holdsRight, validUntil } from '@/api/records/courses'
import type { CourseVisit } from '@/hooks/courses/use-offered-course'
import type { UserInfo } from '@/store/user-info'
import { wholeDays } from '@/utils/time'

/** A last day without a time counts whole. */
export const isFollowVip = ({ vip_effective_date, shortvideo_follow_course }: UserInfo) =>
  !!shortvideo_follow_course && wholeDays(Date.now(), vip_effective_date ?? null) >= 0

/** What the footer's button does, and the offer above it. Who has the course already is offered nothing. */
export function gateOf(course: Pick<FollowDetail, 'pay_type' | 'user_course'>, visit: CourseVisit) {
  const hasIt = visit.isVip || holdsRight(course.user_course)
  const offer = hasIt ? 'none' : visit.offer
  if (offer === 'running') return { offer, action: 'claim' } as const
  const needsVip = course.pay_type === 2 && !hasIt && !visit.isGift && !validUntil(course.user_course)
  return { offer, action: needsVip ? 'vip' : 'start' } as const
}
