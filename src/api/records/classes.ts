import type { Amount } from '../types'

export interface Hall {
  id: number
  name: string
  organization: string
  organization_id: number
  logo: string | null
  address: string | null
  phone: string | null
  /** Further numbers, joined by commas. */
  phone_ext: string | null
  /** Latitude first, whatever the name says; empty when the studio has no position. */
  longitude_latitude: string | null
  pictures: string[] | null
  /** The studio's customer service in WeChat Work. */
  wechat_work_corpid: string | null
  wechat_kf_url: string | null
  /** What `wechat_kf_url` holds: 1 a link, 2 the picture of a QR code. */
  config_type: number
}

/** A scheduled class. */
export interface CoursePlan {
  id: number
  course_name: string
  /** 1 group, 2 private, 3 enterprise, 4 small class. */
  course_type: number
  /** 1 places free, 2 waiting places free, 3 running, -1 not to be booked, -2 full, -3 over. */
  current_status: number
  date: string
  start_time: string
  end_time: string
  start_at: string
  end_at: string
  /** 0 or missing: only cards pay. */
  price?: Amount
  /** What an experience coupon takes off. */
  balance_price?: Amount
  /** 0 to 2. */
  course_strength: number
  array_course_label: string[] | null
  course_level_name: string | null
  course_picture: string | null
  course_introduction: string | null
  /** Label of the content that holds the notes for the class. */
  class_instruction: string | null
  coach_id: number
  coach_name: string
  coach_avatar: string | null
  coach_score?: Amount
  /** HTML. */
  coach_description: string | null
  hall_id: number
  hall_name: string
  hall_full_address: string | null
  organization_id: number
  /** In an online class also the live room and its chat group. */
  classroom_id: number
  classroom_name: string | null
  /** 1 the app's live room, else a room of the studio. */
  classroom_type: number
  max_order: number
  has_order: number
  /** Places for members who pay with a welfare card. */
  welfare_amount: number
  welfare_has_order: number
  welfare_amount_left: number
  /** Places kept for members new to the studio. */
  new_member_amount?: number
  new_member_has_order?: number
  new_member_amount_left?: number
  /** From then on a booking counts as late. */
  order_notify_time: string
  start_at_five?: string
  start_at_five_msg: string
}

/** A course card that can pay for a certain class. */
export interface UsableCard {
  id: number
  name: string
  card_no: string
  /** 1 counts classes, 2 runs for a time. */
  type: number
  max_companion: number
  /** On leave: shown, not to be chosen. */
  leave?: boolean
}
