import dayjs from 'dayjs'
import type { TimeLimit } from '../../../src/api/records/course-cards.ts'
import type { CardTerms } from '../data/cards.ts'
import type { ScheduledClass } from '../../booking/timetable.ts'

/** A card as its rules look at it. */
export interface RuledCard {
  terms: CardTerms
  status: number
  /** Classes left, when the card counts them. */
  left: number
  /** First and last day, "2030-01-31". */
  from: string
  until: string
  /** What it pays for, by class. */
  uses: Map<number, { start: number; places: number }>
}

/** The rules as the app reads them, of a card on sale and of one that is held. */
export const describeRules = ({ courseType, persons, ahead, classLimit, timeLimit }: CardTerms) => ({
  course_type: courseType,
  max_companion: persons,
  max_order: ahead,
  class_limit: classLimit && JSON.stringify(classLimit),
  time_limit: timeLimit && JSON.stringify(timeLimit),
})

const cycles = { day: '每天', week: '每周', month: '每月' }

/** A long private class takes a use for each standard length that it begins. */
export const usesFor = ({ meeting }: ScheduledClass, places: number) => places * Math.ceil(meeting?.rate ?? 1)

/** Why a card can't pay for so many places of a class; nothing when it can. */
export function objection(card: RuledCard, plan: ScheduledClass, places: number, now: number) {
  const { org, courseType, type, persons, ahead = Infinity, classLimit, timeLimit } = card.terms
  const date = dayjs(plan.start).format('YYYY-MM-DD')
  const others = [...card.uses].filter(([id]) => id !== plan.id).map(([, { start }]) => start)
  if (card.status !== 10) return '该课程卡当前不可用'
  if (org !== plan.hall.organization_id || courseType !== plan.course.type) return '该课程卡不适用于本课程'
  if (date < card.from || date > card.until) return '上课日期不在该课程卡的有效期内'
  if (type === 1 && card.left < usesFor(plan, places)) return '该课程卡剩余次数不足'
  if (type === 2 && (plan.meeting?.rate ?? 1) !== 1) return '期限卡仅可预约标准时长'
  if (places > persons) return `该课程卡每次最多预约${persons}人`
  if (others.filter((start) => start > now).length >= ahead) return `该课程卡最多可提前预约${ahead}节课`
  if (timeLimit && !timeLimit.some((limit) => covers(limit, plan.start))) return '该课程卡不适用于本时段'
  if (!classLimit) return
  const { cycle_type, count } = classLimit
  if (others.filter((start) => sameCycle(start, plan.start, cycle_type)).length < count) return
  return `该课程卡${cycles[cycle_type]}最多可上${count}节课`
}

function covers({ cycle_type, week_day, month_day, start_time, end_time }: TimeLimit, moment: number) {
  const at = dayjs(moment)
  const time = at.format('HH:mm')
  if (cycle_type === 'week' && (at.day() || 7) !== week_day) return false
  if (cycle_type === 'month' && at.date() !== month_day) return false
  return time >= start_time && time <= end_time
}

function sameCycle(a: number, b: number, cycle: keyof typeof cycles) {
  if (cycle !== 'week') return dayjs(a).isSame(b, cycle)
  // Weeks begin on Monday.
  const monday = (moment: number) => dayjs(moment).subtract((dayjs(moment).day() + 6) % 7, 'day')
  return monday(a).isSame(monday(b), 'day')
}
