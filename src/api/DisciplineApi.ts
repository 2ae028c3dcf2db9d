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

  getInfo: () => memberRequest.get(urls.getInfo),
  getCount: () => memberRequest.get(urls.getCount),
  getRecords: (query: { course_type?: Id; before?: string }) =>
    memberRequest.get(urls.getRecords, { params: query }),
  setGoal: (body: { duration_of_day: number; times_of_day: number }) =>
    memberRequest.post(urls.setGoal, body),
  /** The practice half of the yearly report. */
  setReport: () => memberRequest.get<PracticeYear>(urls.setReport),
}

export interface PracticeYear {
  /** Classes of the year by kind, with their sum as `total_count`. */
  reportCounts?: Record<string, number>
  streaks?: { longest_streak: number }
  summary?: { practice_days: number; total_minutes_practiced: number }
}
