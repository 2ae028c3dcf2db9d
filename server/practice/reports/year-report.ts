import type { PracticeYear } from '../../../src/api/DisciplineApi.ts'
import type { MemberYearData } from '../../../src/api/MemberApi.ts'
import { members } from '../../account/members.ts'
import { hallOf } from '../../booking/data/halls.ts'
import type { Studio } from '../../core.ts'
import { practiceLog, type Practice } from '../practice-log.ts'
import { favouriteOf } from './favourite.ts'

/** The report's kinds, and the log's types that each counts. */
const kinds: Record<string, Practice['type'][]> = {
  group_count: ['studioGroup', 'studioSmall', 'enterprise'],
  little_count: ['onlineGroup', 'onlineSmall'],
  private_count: ['onlinePrivate', 'privateAtHome', 'privateInStudio', 'studioPrivate'],
  follow_count: ['followAlong'],
  system_count: ['systemCourse'],
  record_count: ['recorded'],
  meditation_count: ['meditation'],
}

/** The member's year, told from all that the practice log holds. */
export function yearReport({ get, use }: Studio) {
  const { demo } = use(members)
  const log = use(practiceLog)

  get('hall/member/member/get-member-year-data', ({ member }): MemberYearData => {
    const practices = log.practicesOf(member)
    const inStudios = practices.filter(({ hallId }) => hallId)
    const online = practices.filter(({ type }) => type.startsWith('online'))
    const classes = [...inStudios, ...online]
    const hall = hallOf(favouriteOf(inStudios.map(({ hallId }) => hallId)))
    return {
      // Home interrupts whoever it is offered to, so in the demo that is one member.
      display: member === demo.coach,
      // The report adds the word for a studio itself.
      hall_data: hall ? [{ organization: hall.organization, hall_name: hall.name.replace(/店$/, '') }] : [],
      offline_hall: { class_count: inStudios.length },
      online_hall: { class_count: online.length },
      coach_report: {
        course_name: favouriteOf((classes.length ? classes : practices).map(({ name }) => name)),
      },
    }
  })

  get('discipline/member/practice/report', ({ member }): PracticeYear => {
    const practices = log.practicesOf(member)
    const counts = Object.entries(kinds).map(([kind, types]) => [
      kind,
      practices.filter(({ type }) => types.includes(type)).length,
    ])
    return {
      reportCounts: { ...Object.fromEntries(counts), total_count: practices.length },
      ...log.totals(member),
    }
  })
}
