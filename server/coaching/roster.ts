import { classModes, type ClassMode } from '../../src/api/records/coaching.ts'
import type { Member } from '../account/data/members.ts'
import { members } from '../account/members.ts'
import { refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import { pictureOf } from '../media/library.ts'
import { coaches, type Coach } from './data/coaches.ts'
import { directions } from './data/private-courses.ts'
import { demoTeaching, type Teaching } from './data/teaching.ts'

/** The organisation that sells private classes. */
export const privateOrgId = 1

/** What coaches write about themselves. Pictures are paths in the object store. */
export interface Introduction {
  /** The year in which they began to teach. */
  since: number
  directionIds: number[]
  /** Plain text. */
  profile: string
  photos: string[]
  honours: string[]
}

/** A coach with everything that they can change in their workbench. */
export interface RosterCoach extends Coach, Teaching, Introduction {
  /** Whom they log in as. Most coaches of the demo are nobody. */
  member?: Member
  orgIds: number[]
  /** A path in the object store. */
  avatar: string
  joinedAt: string
}

/** Cents for the course at its usual length; nothing when the coach doesn't offer it in that mode. */
export function priceOf(coach: RosterCoach, courseId: number, mode: ClassMode, venueKey = '') {
  const prices = coach.prices[courseId]
  if (!prices || !coach.modes.includes(mode)) return
  if (mode === classModes.atHome) return prices.atHome ?? prices.usual
  return mode === classModes.inStore ? (prices.inStore?.[venueKey] ?? prices.usual) : prices.usual
}

export const directionNamesOf = ({ directionIds }: Introduction) =>
  directions.filter(({ id }) => directionIds.includes(id)).map(({ name }) => name)

const pathOf = (picture: string) => picture.replace('oss://', '')

/** Everybody who teaches: members see here what coaches have set in their workbench. */
export function roster({ get, use, now, day }: Studio) {
  const year = new Date(now()).getFullYear()

  const all = coaches.map((coach): RosterCoach => {
    const teaching = structuredClone(demoTeaching[coach.id]!)
    const subject = teaching.gender === 1 ? 'man' : 'woman'
    return {
      ...coach,
      ...teaching,
      orgIds: [1, 2],
      avatar: `coach/${coach.id}.jpg`,
      joinedAt: day(-380, '10:00'),
      since: year - (parseInt(coach.years) || 0),
      directionIds: directions.filter(({ name }) => coach.direction.includes(name)).map(({ id }) => id),
      profile: `你好，我是${coach.name}。\n第一节课我们会先聊聊你的身体和目标，再一起定下适合你的练习节奏。`,
      photos: [1, 2, 3].map((number) => pathOf(pictureOf(subject, coach.id * 3 + number))),
      honours: [1, 2].map((number) => pathOf(pictureOf('certificate', coach.id + number))),
    }
  })
  all[0]!.member = use(members).demo.coach

  get('hall/course/index/class-direction/get-list', () => directions)

  return {
    all,
    find: (id: unknown) =>
      all.find((coach) => coach.id === Number(id)) ?? refuse(400, 'COACH_NOT_FOUND', '教练不存在'),
    /** Nothing for a member who is no coach. */
    of: (member: Member) => all.find((coach) => coach.member === member),

    /** Makes a member a coach, who teaches online and has no courses yet. */
    enrol(member: Member, known: Partial<RosterCoach>) {
      member.isCoach = true
      all.push({
        // The next numbers are those of the studios' own teachers.
        id: all.length + 100,
        member,
        name: member.nickname,
        avatar: member.avatar,
        gender: 0,
        score: 0,
        years: '',
        direction: '',
        description: '',
        orgIds: [privateOrgId],
        joinedAt: day(0, '00:00'),
        since: year,
        directionIds: [],
        profile: '',
        photos: [],
        honours: [],
        modes: [classModes.online],
        venues: [],
        prices: {},
        ...known,
      })
      return all.at(-1)!
    },
  }
}
