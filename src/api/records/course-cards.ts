import { parseJson } from '@/utils/text'
import type { Amount, Id } from '../types'

export interface CourseCardFilter {
  is_available: boolean
  /** "1" studio classes, "2" online small classes, empty for both. */
  mode: string
  hall_id?: Id
  /** 1 group, 2 private, 4 small classes. */
  course_type?: number
}

/** A course card of the member. */
export interface CourseCard {
  id: number
  organization_id: number
  organization: string
  hall_id: number
  name: string
  card_no?: string
  /** 1 counts classes, 2 counts days. */
  type: number
  balance: Amount
  /** 10 usable, -30 on leave, -10 stopped, 30 transferred, -20 closed, else no longer valid. */
  status: number
}

export interface CourseCardDetail extends CourseCard {
  /** 1 shown as a card that counts classes. */
  course_card_type: number
  /** The balance stands without its unit. */
  lost_effective: boolean
  start_date: string
  end_date: string
  introduction?: string
  course_type: number
  /** Persons in one booking, and classes booked ahead; 0 for no rule. */
  max_companion?: number
  max_order?: number
  /** JSON text of a `ClassLimit`. */
  class_limit?: string
  /** JSON text of a list of `TimeLimit`. */
  time_limit?: string
  /** 0 not signed, 1 running, 2 done, -1 void. */
  contract_status?: number
  contract_info?: { period: number; surplus_installment: number; end_date: string }
  installments?: number
  installment_list?: InstallmentItem[]
  /** Deposit of the instalment contract. */
  performance_price?: Amount
  course_card_spec_id: number
  /** Its `amount_paid` is shown as what is left to pay. */
  installment_info?: { amount: Amount; installments: number; amount_paid: Amount; created_at: string }
  renewal_info?: RenewalInfo
  renewal_records?: { id: number; period: number; amount: Amount; payment_at: string }[]
}

export interface ClassLimit {
  cycle_type: Cycle
  count: number
}

export interface TimeLimit {
  cycle_type: Cycle
  /** 1 Monday to 7 Sunday. */
  week_day?: number
  month_day?: number
  start_time: string
  end_time: string
}

type Cycle = 'day' | 'week' | 'month'

/** The next period to pay. */
export interface RenewalInfo {
  id: number
  amount: Amount
  /** What was taken off; type 40 by a welfare card, else by a coupon. */
  extends?: { type: number }[]
  discount_amount?: Amount
  actual_amount: Amount
  period: number
  days?: number
  number?: number
  end_date: string
  /** 1 welfare cards may pay. */
  is_consume_card: number
}

/** One period of an instalment plan, with the classes or days it adds. */
export interface InstallmentItem {
  period: Id
  number?: number
  days?: number
  amount: Amount
}

export interface InstallmentPlan {
  id: number
  term_count: number
  items?: InstallmentItem[]
  performance_price?: Amount
  course_card_spec_id: number
}

/** What a card counts, by its type. */
const units: Record<number, string> = { 1: '次', 2: '天' }
export const cardUnit = (type: number) => units[type] ?? ''

/** What is left on a card, as lists show it: "12.00" is 12. */
export const cardBalance = ({ type, balance }: Pick<CourseCard, 'type' | 'balance'>) =>
  `${Number(balance)}${cardUnit(type)}`

const states: Record<number, string> = {
  10: '',
  [-30]: '请假中',
  [-10]: '已停卡',
  30: '已转卡',
  [-20]: '已关卡',
}
/** Empty for a card in use. Among the cards that are no longer valid, one of these is simply "已失效". */
export const cardState = (status: number) => states[status] ?? '已失效'

/** Of an instalment contract; one that isn't signed has none. */
export const contractStates: Record<number, string> = { 1: '进行中', 2: '已完成', [-1]: '已作废' }

type RuledCard = Partial<
  Pick<CourseCardDetail, 'course_type' | 'max_companion' | 'max_order' | 'class_limit' | 'time_limit'>
>

/** How often and when a card may book; a rule that can't be read counts as none. */
export function cardLimits({ class_limit, time_limit }: RuledCard) {
  const classLimit = parseJson<ClassLimit | undefined>(class_limit, undefined)
  const timeLimit = parseJson<TimeLimit[]>(time_limit, [])
  return {
    classLimit: classLimit?.count === undefined ? undefined : classLimit,
    timeLimit: Array.isArray(timeLimit) ? timeLimit.filter((limit) => limit?.start_time) : [],
  }
}

const courseKinds: Record<number, string> = { 1: '团课', 2: '私教课' }
const cycles: Record<string, string> = { day: '每天', week: '每周', month: '每月' }

function windowText({ cycle_type, week_day = 0, month_day, start_time, end_time }: TimeLimit) {
  const weekday = '一二三四五六日'[week_day - 1]
  const days: Record<string, string> = {
    week: weekday ? `星期${weekday}` : '',
    month: month_day ? `${month_day}号` : '',
  }
  return `${cycles[cycle_type] ?? ''}${days[cycle_type] ?? ''} ${start_time}-${end_time}的课程。`
}

/** What a card may book, in words: its rules, and the times to which it is limited. */
export function cardRules(card: RuledCard) {
  const { classLimit, timeLimit } = cardLimits(card)
  const kind = courseKinds[card.course_type ?? 0]
  const rules = [
    kind && `限${kind}预约使用`,
    Number(card.max_companion) && `可同行${card.max_companion}人约课`,
    Number(card.max_order) && `可提前预约${card.max_order}节课`,
    classLimit && `${cycles[classLimit.cycle_type] ?? ''}可上${classLimit.count}节课`,
  ]
  return { rules: rules.filter(Boolean) as string[], times: timeLimit.map(windowText) }
}
