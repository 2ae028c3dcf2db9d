/*
 * Works out the button captions for a step that holds a live class or a camp. classButtons returns
 * none once oneDayEnd holds, hands a camp on to campButtons, and otherwise goes by the sign-in
 * record and, without one, by the clock.
 */
import { saysNothing } from '@/api/answers'
import type { ActivityStage, CheckSet } from '@/api/records/activities'
import { isSignInOpen, oneDayEnd } from '@/utils/activity-status'
import { formatTime } from '@/utils/time'
import { classesOf } from '../flow'

/** A training camp goes by the first of its classes. */
export const checkSetOf = ({ check_set }: ActivityStage): CheckSet | undefined =>
  Array.isArray(check_set) ? check_set[0] : (check_set ?? undefined)

export const isSignedIn = ({ check_info }: ActivityStage) => !saysNothing(check_info)

export type ClassButton = '签到上课' | '未到上课时间' | '进入课堂' | '进入讨论'

function campButtons(step: ActivityStage): ClassButton[] {
  const classes = classesOf(step)
  const [first] = classes
  if (!first) return []
  const isToday = formatTime(first.start_time) === formatTime(Date.now())
  if (isSignInOpen(first.start_time)) {
    if (!isSignedIn(step) && !first.is_check) return ['签到上课']
    if (isSignedIn(step) && isToday) return ['进入课堂']
  }
  // A class later today keeps the sign-in button though its window is still shut; clickSign then
  // sets isTooEarly instead of sending.
  return [isToday || !classes.at(-1)?.is_check ? '签到上课' : '进入讨论']
}

/** What a member can do about a live class, or about the classes of a camp. */
export function classButtons(step: ActivityStage): ClassButton[] {
  if (oneDayEnd(step)) return []
  if (step.type === 'batch_attend_class') return campButtons(step)
  if (!isSignedIn(step)) return [isSignInOpen(step.start_time) ? '签到上课' : '未到上课时间']
  return step.course_info?.is_course_over ? ['进入讨论'] : ['进入讨论', '进入课堂']
}
