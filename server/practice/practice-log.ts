import type { PracticeRecord } from '../../src/api/DisciplineApi.ts'
import type { Member } from '../account/data/members.ts'
import type { Studio } from '../core.ts'
import { serverTime } from '../formats.ts'

export const practiceTypes = {
  onlineGroup: 1,
  onlineSmall: 2,
  onlinePrivate: 3,
  privateAtHome: 4,
  privateInStudio: 5,
  studioGroup: 6,
  studioSmall: 7,
  studioPrivate: 8,
  enterprise: 9,
  followAlong: 10,
  systemCourse: 11,
  recorded: 12,
  meditation: 13,
} as const

const statuses = { stashed: 0, completed: 1, unfinished: 2 } as const

/** One time on the mat. */
export interface Practice {
  type: keyof typeof practiceTypes
  /** Of a system course: "course-lesson". */
  name: string
  seconds: number
  status: keyof typeof statuses
  startedAt: number
  /** Of a class that was held in a studio. */
  hallId?: number
  /** What the app needs to open the course again. */
  properties?: PracticeRecord['properties']
}

type Source = (member: Member) => Practice[]

const courseOf = ({ type, name }: Practice) => `${type} ${name}`

/** What each member has practised, wherever in the app: the areas tell, the log and the reports read. */
export function practiceLog({ now }: Studio) {
  const sources: Source[] = []

  /** The earliest first. */
  const practicesOf = (member: Member) =>
    sources.flatMap((source) => source(member)).sort((a, b) => a.startedAt - b.startedAt)

  /** The member's records as the app gets them, the latest first. A begun minute counts. */
  function of(member: Member): PracticeRecord[] {
    const counts = new Map<string, number>()
    return practicesOf(member)
      .map((practice, index) => {
        const times = (counts.get(courseOf(practice)) ?? 0) + 1
        counts.set(courseOf(practice), times)
        return {
          id: member.id * 100_000 + index,
          course_type: practiceTypes[practice.type],
          content: practice.name,
          duration: Math.ceil(practice.seconds / 60),
          times,
          status: statuses[practice.status],
          started_at: serverTime(practice.startedAt),
          properties: practice.properties ?? {},
        }
      })
      .reverse()
  }

  /** Days in a row, days and minutes in all. A streak lives until a whole day has passed without practice. */
  function totals(member: Member) {
    const records = of(member)
    const days = [...new Set(records.map(({ started_at }) => dayNumber(started_at)))].reverse()
    let run = 0
    let longest = 0
    days.forEach((day, index) => {
      run = days[index - 1] === day - 1 ? run + 1 : 1
      longest = Math.max(longest, run)
    })
    const isAlive = (days.at(-1) ?? 0) >= dayNumber(serverTime(now())) - 1
    return {
      streaks: { current_streak: isAlive ? run : 0, longest_streak: longest },
      summary: { practice_days: days.length, total_minutes_practiced: minutesOf(records) },
    }
  }

  return {
    /** Each area tells from its own state what was practised there, whenever the log is read. */
    include: (source: Source) => void sources.push(source),
    practicesOf,
    of,
    totals,
  }
}

export const minutesOf = (records: PracticeRecord[]) =>
  records.reduce((sum, { duration }) => sum + duration, 0)

const dayNumber = (time: string) => Date.parse(time.slice(0, 10)) / 86_400_000
