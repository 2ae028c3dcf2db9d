import type { CoursePlan } from './classes'
import type { Amount } from '../types'
import type { PaymentChannel } from './orders'

/** A booking of one or more places in a class. */
export interface BookingOrder {
  id: number
  hall_id: number
  organization_id: number
  /** 1 group, 2 private, 3 enterprise, 4 small class. */
  type: number
  name: string
  coach_id: number
  coach_name: string
  coach_avatar: string | null
  course_picture_url: string | null
  array_course_label: string[] | null
  /** 0 to 2. */
  strength: number
  /** 1 online, 2 at the member's home, 3 in a studio or store. */
  course_class_mode: number
  /** 0 in the studio, else online; says nothing for private classes. */
  class_mode: number
  classroom_type: number
  classroom_id: number
  classroom_name: string | null
  address: string | null
  /** Longitude first. */
  store_point: string | null
  course_detail: BookedClass
  /** The last one tells how the booking stands. */
  items: BookingItem[]
  payments: { channel: PaymentChannel }[] | null
  course_card?: { name: string } | null
  /** Yuan, or card uses when a course card paid. */
  total: Amount
  /** Persons booked, and places of these still held. */
  book_count: number
  has_order: number
  is_course_over: boolean
  /** 1 may be appraised, 2 has been. */
  comment_status: number
  class_instruction: string | null
  remark: string | null
  display_status: number
  display_status_name: string
  display_tips: string | null
}

export type BookedClass = Pick<
  CoursePlan,
  | 'id'
  | 'date'
  | 'start_time'
  | 'end_time'
  | 'start_at'
  | 'end_at'
  | 'classroom_id'
  | 'classroom_type'
  | 'hall_id'
  | 'organization_id'
> & {
  /** Of private classes at the member's home. */
  member_name?: string
  member_mobile?: string
}

export interface BookingItem {
  id: number
  order_id: number
  /**
   * 0 and 2 not settled yet, 3 to pay, 5 the coach has to confirm, 7 refunding, 9 the class was full, 10 queueing,
   * -10 left the queue, 20 booked, -20 cancelled, 40 attended, -40 did not come.
   */
  status: number
  sign_at?: string | null
}
