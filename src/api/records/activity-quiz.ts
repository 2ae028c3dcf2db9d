import type { Amount } from '../types'

export interface Question {
  id: number
  title: string
  /** 1 has several right options, any other a single one. */
  type?: number | null
  /** Each with its letter. */
  options?: { option: string; content: string }[] | null
}

export interface ActivityQuestion extends Question {
  round: number
}

export interface AnswerRoundSummary {
  round: number
  time?: string | null
  /** "00:01:05" */
  duration?: string | null
  score: Amount
  /** So many of `num` questions were answered right. */
  result: number
  num: number
}

export interface AnswerResult {
  id?: number | null
  question_id: number
  round: number
  /** The member's letters; empty when the question went unanswered. */
  solution?: string | null
  result?: boolean | null
  // Only in the detail
  activity_id?: number | null
  question?: (Question & { solution?: string | null }) | null
}

export interface AnswerRecord {
  total?: { score?: Amount | null } | null
  items?: AnswerRoundSummary[] | null
}

export interface AnswerScore {
  items?: AnswerResult[] | null
  /** Of a list, the first counts. */
  total?: AnswerRoundSummary | AnswerRoundSummary[] | null
  /** The member's standing over all rounds. */
  grade?: Amount | null
}
