import type { Amount } from '../types'
import type { MapAddress, StoreAddress } from './coaching'

/** What `class_mode` says of a hall. Of a class it says something else: see `ClassMode`. */
export const hallModes = { studio: 0, online: 1 } as const
export type HallMode = (typeof hallModes)[keyof typeof hallModes]

/** A coach in a list. */
export interface PrivateCoach {
  coach_id: number
  coach_name: string
  avatar: string | null
  /** 2 female, anything else male. */
  gender: number
  /** With its unit: "9年". */
  teaching_year: string | null
  class_direction: string | null
  /** Of one class. */
  price?: Amount | null
  /** HTML with typed line ends. */
  profile: string | null
}

export interface PrivateCoachDetail {
  name: string
  avatar: string | null
  coach_score?: number | null
  coach_address?: string | null
  /** Kilometres; answered when the member's place is known. */
  distance?: number | null
  /** Without its unit. */
  teaching_year?: number | string | null
  class_directions?: string | null
  /** HTML with typed line ends. */
  profile: string | null
  /** HTML. */
  description: string | null
  display_pics_url: string[] | null
  /** Before and after. */
  effect_pics_url: string[] | null
}

export interface PrivateCourse {
  course_id: number
  course_name: string
  /** Minutes of the standard class. */
  duration: number
  /** 0 to 2. */
  strength: number
  introduction: string | null
  /** Of the standard class. Without one, only course cards pay. */
  price?: Amount | null
  apple_price?: Amount | null
}

export interface PrivateCourseInfo extends PrivateCourse {
  /** How many times the standard length it can be booked for; none: only as it is. */
  duration_rate?: number[] | null
  apple_product_id?: string | null
  /** At 2 no welfare card pays. */
  current_status?: number
  /** Kilometres that the coach travels. */
  onsite_distance_limit?: number | string | null
}

export interface PrivateCourseDetail {
  course_info: PrivateCourseInfo
  coach_info?: {
    id: number
    name: string
    avatar: string | null
    organization_id: number
    effect_pics?: string[] | null
  } | null
}

export interface Interval {
  start_at: string
  end_at: string
}

/** The starts that a coach offers on one day: from `start_at` to `end_at`, both included. */
export interface CoachAvailability extends Partial<Interval> {
  unavailable_time?: Interval[] | null
  /** The day is closed for booking. */
  order_time_limit?: boolean
}

/** Kilometres from the member; answered when their place is known. */
interface Distant {
  distance?: number | null
}

export interface CoachVenue extends StoreAddress, Distant {
  key: string
}

/** Where a coach may come for a home visit. */
export interface MemberAddress extends MapAddress, Distant {
  id?: number
  name: string
  mobile: string
}
