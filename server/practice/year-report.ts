import type { MemberYearData } from '../../src/api/MemberApi.ts'
import type { Studio } from '../core.ts'
import { members } from '../account/members.ts'

/** The member's year: offered to those who have one behind them. */
export function yearReport(studio: Studio) {
  const { demo } = studio.use(members)

  studio.get('hall/member/member/get-member-year-data', ({ member }): MemberYearData => ({
    display: member === demo.coach,
  }))
}
