import { classModes } from '@/api/records/coaching'
import type { CoachCoursePlan } from '@/api/records/workbench'

type Plan = Partial<CoachCoursePlan>

const commentNames: Record<string, string> = { 1: '待评价', 2: '已评价' }
const statusNames: Record<string, string> = { 1: '已完成', '-1': '已取消', 2: '申请中', 0: '未完成' }

export const statusText = ({ comment_status, status }: Plan) =>
  commentNames[String(comment_status)] ?? statusNames[String(status)] ?? ''

/** What a coach can do with a class, in the order of its buttons. */
export const stepNames = { signIn: '签到', enterRoom: '进入课堂', enterChat: '进入讨论', signOut: '签退' }
export type Step = keyof typeof stepNames

/** `chatIsValid`: the group chat of the class is still open. */
export function stepsOf({ sign_at, sign_out_at, class_mode, is_course_over }: Plan, chatIsValid: boolean) {
  const isInPerson = class_mode === classModes.atHome || class_mode === classModes.inStore
  const isTeaching = !!sign_at && !sign_out_at
  const can: Record<Step, boolean> = {
    signIn: !sign_at && !isInPerson,
    enterRoom: isTeaching,
    enterChat: !!is_course_over && chatIsValid,
    signOut: isTeaching,
  }
  return (Object.keys(can) as Step[]).filter((step) => can[step])
}
