import { classModes } from '@/api/records/coaching'
import type { CoachCoursePlan } from '@/api/records/workbench'
import { classModePrivate, courseTypeMap } from '@/utils/course-types'

type Plan = Partial<CoachCoursePlan>

const joined = (parts: (string | undefined)[], between: string) => parts.filter(Boolean).join(between)

/** "团课 | 到店": here every kind of class is worded like a private one. */
export const modeText = ({ type = 0, class_mode = 0 }: Plan) =>
  joined([courseTypeMap[type], classModePrivate[class_mode]], ' | ')

export function classTimeText({ date, start_time, end_time }: Plan) {
  const start = joined([date, start_time], ' ')
  return date && start_time && end_time ? `${start} - ${end_time}` : start
}

export const earnsFee = ({ type, price }: Plan) => type === 2 && !!Number(price)

/** Coach and member meet in person, and the member shows a code. */
const takesScan = ({ type, class_mode }: Plan) =>
  type === 2 && (class_mode === classModes.atHome || class_mode === classModes.inStore)

/** What the coach has come for, and how far they have got. */
export interface Errand {
  /** A member's code was scanned, here or on the home. */
  scanned: boolean
  signsOut: boolean
}

export function signStep(plan: Plan, { scanned, signsOut }: Errand) {
  if (plan.sign_at) return signsOut && !plan.sign_out_at ? 'signOut' : undefined
  if (scanned || (takesScan(plan) && plan.sign_number)) return 'signIn'
  return takesScan(plan) ? 'scan' : undefined
}
