import type { Amount } from '../types'
import type { FieldValue, FormField } from './activity-forms'

/** What a member has handed in. */
export interface ActivityWork {
  id: number
  /** The code by which people name it. */
  no?: string | null
  title?: string | null
  /** "article", or the kind of its files. */
  type?: string | null
  /** The HTML of an article, else one address or several. */
  content?: string | string[] | null
  /** The score, or the outcome of the review; null until then. */
  result?: Amount | null
  pass?: boolean | number | null
  comments?: string | null
  modify_times?: number | null
  activity_id?: number | null
  activity_user_id?: number | null
  user_name?: string | null
  avatar_url?: string | null
  signup_info?: { key: string; value?: string | { label?: string | null } | null }[] | null
  fields?: { name: string; value?: FieldValue | null }[] | null
}

/** What the organisers note of a work. */
export interface WorkCredits {
  instructor?: string | null
  school?: string | null
  award_level?: string | null
}

export interface ShownWork extends ActivityWork, WorkCredits {
  /** The author's, in the place of `user_name`. */
  name?: string | null
}

export interface VotedWork extends ActivityWork {
  ranking?: number | null
  votes?: number | null
  /** The vote on it is over. */
  isResult?: boolean | number | null
}

/** Some of the work's fields stand on top, the others in `info`. */
export interface VoteDetail extends Partial<VotedWork> {
  info?: Partial<VotedWork> | null
}

export interface WorkCategory {
  id: number
  name: string
}

export interface WorkSet {
  work_type?: string | null
  description?: string | null
  fields?: FormField[] | null
}

export interface WorkOptions {
  /** Characters of an article, or megabytes of a file. */
  content_max?: number | null
  /** Files of one work. */
  content_num_max?: number | null
  max_modify_times?: number | null
  max_works?: number | null
}
