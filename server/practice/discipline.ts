/*
 * Answers for a member's practice out of the shared practice log, and keeps the daily goals. The
 * routes that read filter the member's records anew at each request and sum up their minutes, so
 * nothing is cached here. Goals live in a map in memory: the last route writes them, and the info
 * route returns them next to today's practice.
 */
import type { PracticeGoal, PracticeInfo, PracticeTypeTotal } from '../../src/api/DisciplineApi.ts'
import type { Member } from '../account/data/members.ts'
import { members } from '../account/members.ts'
import { refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import { minutesOf, practiceLog, practiceTypes } from './practice-log.ts'

const pageSize = 20

/**
 * Both limits are included. A number sent as text is refused, as is NaN, which fails both
 * comparisons.
 */
const within = (value: unknown, least: number, most: number) =>
  typeof value === 'number' && value >= least && value <= most
    ? value
    : refuse(400, 'INVALID_GOAL', '目标超出了可设置的范围')

/** The self-discipline log: the member's practice, measured against a daily goal. */
export function discipline(studio: Studio) {
  const { get, post, day } = studio
  const log = studio.use(practiceLog)
  const { demo } = studio.use(members)
  // A member without an entry gets an undefined practice_goal until she sets one.
  const goals = new Map<Member, PracticeGoal>([
    [demo.plain, { duration_of_day: 30, times_of_day: 2 }],
    [demo.vip, { duration_of_day: 60, times_of_day: 3 }],
  ])

  get('discipline/member/practice/info', ({ member }): PracticeInfo => {
    const today = log.of(member).filter(({ started_at }) => started_at.startsWith(day(0)))
    return {
      ...log.totals(member),
      today: { duration: minutesOf(today), times: today.length },
      practice_goal: goals.get(member),
    }
  })

  get('discipline/member/practice/count', ({ member }): PracticeTypeTotal[] => {
    const records = log.of(member)
    const byType = Object.values(practiceTypes).map((course_type) => ({
      course_type,
      duration: minutesOf(records.filter((record) => record.course_type === course_type)),
    }))
    // The first entry has no course_type and is the sum over all records; types without minutes
    // are dropped.
    return [{ duration: minutesOf(records) }, ...byType.filter(({ duration }) => duration)]
  })

  get('discipline/member/practice/records', ({ member, query: { course_type, before } }) =>
    log
      .of(member)
      .filter((record) => !course_type || record.course_type === Number(course_type))
      .filter(({ started_at }) => !before || started_at < before)
      .slice(0, pageSize),
  )

  post<PracticeGoal>('discipline/member/practice/goal', ({ member, body }) => {
    // Both values are checked before the map is touched, so a refused one leaves the old goal in
    // place.
    goals.set(member, {
      duration_of_day: within(body.duration_of_day, 5, 1000),
      times_of_day: within(body.times_of_day, 1, 200),
    })
    return true
  })
}
