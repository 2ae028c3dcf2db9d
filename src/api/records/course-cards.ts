import { parseJson } from '@/utils/text'
import type { ClassLimit, CourseCard, CourseCardDetail, TimeLimit } from '../CourseCardApi'

/** What a card counts, by its type. */
const units: Record<number, string> = { 1: '次', 2: '天' }
const cardUnit = (type: number) => units[type] ?? ''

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

/** How often and when a card may book; a rule that can't be read counts as none. */
export const cardLimits = ({
  class_limit,
  time_limit,
}: Pick<CourseCardDetail, 'class_limit' | 'time_limit'>) => ({
  classLimit: parseJson<ClassLimit | undefined>(class_limit, undefined),
  timeLimit: parseJson<TimeLimit[]>(time_limit, []),
})
