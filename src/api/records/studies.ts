import type { Id } from '../types'

/** One period of practice with one piece of content. What the server had stashed of it goes back unchanged. */
export interface StudySession {
  /** Empty while the study is being created. */
  study_key?: string
  practice_id?: Id
  course_id: Id
  course_node_id?: Id
  /** The content has been played to its end. */
  isFinish?: boolean
  [stashed: string]: unknown
}

/** Seconds practised in a study, and the place in its content. Both are totals, so a lost report loses nothing. */
export interface StudyReport {
  time: number
  schedule_time: number
}

export interface StudyLeave extends StudySession, StudyReport {
  /** The member doesn't want to go on with it later. */
  is_settle?: true
  /** Asks whether the next lesson opens now. */
  is_messge?: true
}

/** A study that was stopped today and can be taken up again; there is none without `practice_id`. */
export interface StashedStudy {
  practice_id?: number
  study_key?: string
  time?: number
  schedule_time?: number
}

export interface CreatedStudy {
  study_key: string
  practice_id: number
  create_time: string
}

export interface UploadAnswer {
  /** Points that were just earned. */
  score?: number
  /** Set when this study has just opened the next lesson. */
  unlock_message?: string
}

export interface LeaveAnswer {
  score?: number
  /** "error": the next lesson was asked for and stays locked. The study stays open then. */
  message?: string
  unlock?: boolean
}

export interface StudyConfig {
  /** Minutes below which a study is too short to be kept. */
  practice_push_time: number
  /** Percent of its content's length that a study must last to count as complete. */
  study_complete_rate: number
}
