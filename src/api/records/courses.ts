import { wholeSeconds } from '@/utils/time'
import type { Amount } from '../types'

export interface CourseCoach {
  name: string
  head_url?: string | null
}

/** An offer for a limited time: a special price of a system course, a free claim of any other. */
export interface DiscountSingle {
  start_time: string
  end_time: string
  /** -1: the studio has ended it. */
  status: number
  price: Amount
  /** Days for which the course is then the member's. */
  valid_days: number
}

/** The member's right to a course. */
export interface UserCourse {
  /** Without it there is no right. */
  course_id?: number
  /** Its end, when it has one. */
  effective_time?: string | null
}

/** Status 1: completed, `value` times. Status 2: stashed at `value` seconds. */
export interface LessonStudy {
  status: number
  value: number
}

/** The member's enrolment in a course. */
export interface CoursePractice {
  id: number
  course_id: number
  course_name: string
  /** How often the whole course was completed. */
  complete_count: number
  /** Lessons completed in the current run. */
  node_num: number
  node_total: number
  /** The lesson that was studied last, and how it stands. */
  node_last_id?: number | null
  node_last_name?: string | null
  study?: LessonStudy | null
  create_time: string
}

export type OfferState = 'none' | 'running' | 'ended'

/** An offer that hasn't begun, or that the server doesn't know, is none. */
export function offerState(offer: DiscountSingle | null | undefined): OfferState {
  if (!offer || wholeSeconds(offer.start_time) < 0) return 'none'
  return offer.status === -1 || wholeSeconds(offer.end_time) > 0 ? 'ended' : 'running'
}

/** The end of a right, while that still lies ahead. */
export function validUntil(right: UserCourse | null | undefined): string | undefined {
  const end = right?.effective_time
  return end && wholeSeconds(end) <= 0 ? end : undefined
}

export const holdsRight = (right: UserCourse | null | undefined) =>
  !!right?.course_id && (!right.effective_time || !!validUntil(right))
