import { memberRequest } from '@/ums'
import type { Id } from './types'

const urls = {
  getInfo: 'discipline/member/practice/info',
  getCount: 'discipline/member/practice/count',
  getRecords: 'discipline/member/practice/records',
  setGoal: 'discipline/member/practice/goal',
  setReport: 'discipline/member/practice/report',
}

/** The log of the member's practice. */
export const disciplineApi = {
  urls,

  getInfo: () => memberRequest.get<PracticeInfo>(urls.getInfo),
  getCount: () => memberRequest.get<PracticeTypeTotal[]>(urls.getCount),
  getRecords: (query: { course_type?: Id; before?: string }) =>
    memberRequest.get<PracticeRecord[]>(urls.getRecords, { params: query }),
  setGoal: (body: PracticeGoal) => memberRequest.post(urls.setGoal, body),
  /** The practice half of the yearly report. */
  setReport: () => memberRequest.get<PracticeYear>(urls.setReport),
}

export interface PracticeRecord {
  id: number
  /** 1 to 9 classes, 10 follow-along, 11 system course, 12 recorded, 13 meditation. */
  course_type: number
  /** What was practised; of a system course "course-lesson". */
  content?: string | null
  /** Minutes. */
  duration: number
  /** The how-manieth time that the member practised it. */
  times: number
  /** 0 stashed part-way, 1 completed, 2 not completed. */
  status: number
  started_at: string
  properties?: {
    /** The course of types 10 to 12. */
    video_id?: Id
    audio_id?: Id
    /** Of a system course. */
    course_name?: string
    /** The second at which it was stashed. */
    play_time?: number
  } | null
}

export interface PracticeGoal {
  duration_of_day: number
  times_of_day: number
}

export interface PracticeInfo {
  streaks?: { current_streak: number; longest_streak: number } | null
  summary?: { practice_days: number; total_minutes_practiced: number } | null
  today?: { duration: number; times: number } | null
  /** Absent until the member sets one. */
  practice_goal?: PracticeGoal | null
}

/** Minutes of one type; without a type, of all. */
export interface PracticeTypeTotal {
  course_type?: number | null
  duration: number
}

export interface PracticeYear {
  /** Classes of the year by kind, with their sum as `total_count`. */
  reportCounts?: Record<string, number>
  streaks?: { longest_streak: number }
  summary?: { practice_days: number; total_minutes_practiced: number }
}
