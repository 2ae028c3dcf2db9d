import type { ClassMode } from './coaching'

export const applicationStates = { approved: 1, inReview: 0, rejected: -1, withdrawn: -2 } as const

/** What a coach can be good at. */
export interface ClassDirection {
  id: number
  name: string
}

/** What an applicant sends. Pictures are paths in the object store. */
export interface ApplicationBody {
  avatar: string
  name: string
  /** 1 male, 2 female. */
  gender: number
  birthday: string
  /** The year in which they began to teach. */
  initial_teaching_year: number | string
  class_direction: number[]
  class_mode: ClassMode[]
  profile: string
  display_pics: string[]
  certificate_pics?: string[]
}

type Nullable<Record> = { [Field in keyof Record]: Record[Field] | null }

/** A member's one application to become a coach. */
export interface CoachApplication extends Nullable<Omit<ApplicationBody, 'name'>> {
  id: number
  status: number
  name: string
  mobile: string | null
  avatar_url: string | null
  /** In the order of their paths. */
  display_pics_url: string[] | null
  certificate_pics_url?: string[] | null
  /** HTML with typed line ends. */
  reject_reason?: string | null
}

/** The picture by which an applicant reaches the advisor, or its bare address. */
export type CoachAdvisor = string | { image?: string | null; qrcode?: string | null }
