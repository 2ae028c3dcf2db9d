import type { Amount, Id } from '../types'
import type { SettlementAccountType } from './settlement'

export interface CoachOrg {
  id: number
  name: string
  key?: string | null
}

/** The coach who is logged in, in one organisation. */
export interface Coach {
  id: number
  platform_coach_id: number
  organization_id: number
  name?: string | null
  avatar?: string | null
  mobile?: string | null
  /** 1 male, 2 female. */
  gender?: number | null
  entry_time?: string | null
  initial_teaching_year?: Id | null
  class_direction?: Id[] | null
  /** Their names, joined by commas. */
  class_directions?: string | null
  profile?: string | null
  /** Stored paths and, in the same order, their addresses. */
  display_pics?: string[] | null
  display_pics_url?: string[] | null
  certificate_pics?: string[] | null
  certificate_pics_url?: string[] | null
}

/** Replaces the whole introduction. */
export interface IntroductionRequest extends Pick<
  Coach,
  'profile' | 'class_direction' | 'initial_teaching_year' | 'platform_coach_id'
> {
  display_pics: string[]
  certificate_pics: string[]
  /** The coach's `id`. */
  ums_user_id: number
}

export interface CoachStatistics {
  course_number?: number | null
  sign_number?: number | null
}

/** A class as its coach sees it. */
export interface CoachCoursePlan {
  id: number
  hall_id: number
  organization_id: number
  /** 1 group, 2 private, 3 enterprise, 4 small class. */
  type: number
  /** 1 online, 2 at the member's home, 3 in a studio or store. */
  class_mode: number
  course_name: string
  date: string
  start_time: string
  end_time: string
  start_at: string
  end_at: string
  coach_name?: string | null
  coach_avatar?: string | null
  hall_name?: string | null
  classroom_name?: string | null
  /** Both are set for a class with a live room. */
  classroom_type?: number | null
  classroom_id?: number | null
  address?: string | null
  /** Longitude first. */
  store_point?: string | null
  /** Whether the coach has signed in, in the server's words. */
  coach_type?: string | null
  sign_at?: string | null
  sign_out_at?: string | null
  is_course_over?: boolean | null
  /** 0 not held yet, 1 held, 2 asked for, -1 cancelled. */
  status?: number | null
  /** 1 may be appraised, 2 has been. */
  comment_status?: number | null
  /** Members: booked, at most, signed in, on site, listening in. */
  has_order?: number | null
  max_order?: number | null
  sign_number?: number | null
  has_face_number?: number | '' | null
  has_attend_amount?: number | '' | null
  /** The rest is of private classes. */
  member_info?: { nickname?: string | null; contact?: string | null } | null
  remark?: string | null
  price?: Amount | null
  course_fee?: Amount | null
  course_fee_confirmed?: boolean | null
}

/** A class that a studio's code offers its coach. */
export interface CoachClassToSign extends CoachCoursePlan {
  /** 1 is to be signed in, 2 to be signed out of. */
  sign_type: number
  can_sign: boolean
}

/** An online class that a manager may look in on. */
export interface ManagerCoursePlan extends Pick<
  CoachCoursePlan,
  | 'id'
  | 'hall_id'
  | 'classroom_id'
  | 'course_name'
  | 'coach_name'
  | 'coach_avatar'
  | 'date'
  | 'start_time'
  | 'end_time'
  | 'start_at'
  | 'end_at'
  | 'is_course_over'
> {
  course_plan_id: number
  course_label?: string[] | null
  welcome?: string | null
  /** Empty for small classes. */
  type?: number | '' | null
}

export const orderStatus = { confirmed: 1, waiting: 2, cancelled: -1 } as const

export interface CoachPrivateOrder {
  id: number
  /** One of `orderStatus`, or another, which leaves the coach nothing to do. */
  status: number
  type: number
  course_class_mode: number
  course_name: string
  member_name?: string | null
  member_avatar?: string | null
  array_course_label?: string[] | null
  classroom_name?: string | null
  address?: string | null
  /** Longitude first. */
  store_point?: string | null
  course_detail: {
    date: string
    start_time: string
    end_time: string
    member_name?: string | null
    member_mobile?: string | null
  }
  /** The member's; once the coach has cancelled, the reason. */
  remark?: string | null
  created_at: string
}

export interface WorkingDay {
  has_course_plan?: boolean | null
  detail?: WorkingEntry[] | null
}

/** A class or, without `course_name`, a rest. */
export interface WorkingEntry {
  start_at: string
  end_at: string
  course_name?: string | null
  hall_name?: string | null
  classroom_name?: string | null
}

/** "HH:mm" */
export interface RestTimeRange {
  start_time: string
  end_time: string
}

/** A private course of the platform, which a coach may offer. */
export interface CatalogueCourse {
  id: number
  name: string
  /** Minutes. */
  duration: number
  introduction?: string | null
  /** Empty until the platform has priced it. */
  price?: Amount | null
}

export interface VenuePrice {
  key: Id
  price: Amount
}

export interface CoachPrivateCourse {
  course_id: number
  coach_id?: number | null
  course_name: string
  duration: number
  introduction?: string | null
  /** The default price that holds: the coach's own `default_price`, else the platform's `reference_price`. */
  price: Amount
  default_price?: Amount | null
  reference_price?: Amount | null
  onsite_price?: Amount | null
  store_price?: VenuePrice[] | null
}

export interface CoursePrices {
  course_id: Id
  price: Amount
  /** At the member's home, and in each venue of the coach. */
  onsite_price?: Amount
  store_price?: VenuePrice[]
}

export interface CoachBankAccount {
  id: number
  type: SettlementAccountType
  status: number
  name?: string | null
  card_no?: string | null
  /** Of a corporate account. */
  bank?: string | null
  /** Of an account for flexible work. */
  id_card?: string | null
  mobile?: string | null
}

/** Changes the account with its `id`, or opens one. */
export type AccountRequest = Partial<Omit<CoachBankAccount, 'type'>> & { type?: Id }

export interface CoachFeeStatistics {
  balance?: Amount | null
  withdrawable_price?: Amount | null
  withdrawal_applying_price?: Amount | null
  unsettled_course_fee?: Amount | null
  total_income?: Amount | null
}

export interface CoachFeeEntry {
  id: number
  /** The kind of change, in words. */
  type: string
  amount: Amount
  /** After the change. */
  balance: Amount
  created_at: string
  remark?: string | null
}

export interface CoachWithdrawal {
  account_id: Id
  price: Amount
  /** Paths of the invoices, for a corporate account. */
  attachment?: string[]
}

export interface CoachWithdrawalEntry {
  amount: Amount
  /** In words. */
  status: string
  remark?: string | null
  created_at: string
  bank_account_info?: Pick<CoachBankAccount, 'type' | 'bank' | 'card_no'> | null
}
