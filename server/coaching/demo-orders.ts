import dayjs from 'dayjs'
import { classModes } from '../../src/api/records/coaching.ts'
import type { Member } from '../account/data/members.ts'
import { members } from '../account/members.ts'
import { halls } from '../booking/data/halls.ts'
import { settled } from '../booking/demo-bookings.ts'
import { classesOn } from '../booking/timetable.ts'
import type { Studio } from '../core.ts'
import { diary } from './diary.ts'
import { privateOrders, type Wish } from './private-orders.ts'
import { roster } from './roster.ts'

const { online, atHome, inStore } = classModes
const minute = 60_000

/** The private orders that the demo's coach begins with: some in each state, and two that can be signed in at once. */
export function demoOrders({ use, now, day }: Studio) {
  const { counsellor, mentor, partner, shareholder } = use(members).demo
  const coach = use(roster).find(1)
  const { planOf, open, accept, decline } = use(privateOrders)

  function order(member: Member, wish: Pick<Wish, 'courseId' | 'mode' | 'start'>, remark = '') {
    const home = {
      address: '上海市静安区南京西路 梧桐公寓8号1202室',
      point: '121.4421,31.2243',
      contact: { name: member.nickname, mobile: member.mobile },
    }
    const plan = planOf({ coachId: coach.id, venueKey: 'jingan', home, ...wish })
    const made = open(member, plan, settled(plan, 20), { remark })
    made.createdAt = Math.min(now() - 40 * minute, plan.start - 26 * 60 * minute)
    return made
  }

  /** The first hour from that time on in which the coach has no class of the timetable. */
  function freeFrom(offset: number, time: string) {
    const taught = halls
      .flatMap(({ id }) => classesOn(id, day(offset), now()))
      .filter((plan) => plan.coach.id === coach.id)
      .sort((a, b) => a.start - b.start)
    let start = dayjs(day(offset, time)).valueOf()
    for (const plan of taught) if (plan.start < start + 60 * minute && start < plan.end) start = plan.end
    return start
  }

  for (const [index, ago] of [58, 51, 44, 37, 30, 23, 16, 12, 9, 5, 2].entries()) {
    const mode = ([inStore, online, atHome] as const)[index % 3]!
    const past = order(index % 2 ? partner : mentor, {
      courseId: (index % 2) + 1,
      mode,
      start: freeFrom(-ago, '14:00'),
    })
    past.status = 40
    past.signedAt = past.plan.start - 5 * minute
  }

  // These two are there to be signed in at any hour, whatever else the coach teaches then.
  const soon = Math.ceil(now() / (5 * minute) + 4) * 5 * minute
  accept(order(mentor, { courseId: 2, mode: atHome, start: soon }, '小区门禁请按 1202'))
  accept(order(partner, { courseId: 4, mode: online, start: soon + 90 * minute }))
  decline(
    order(shareholder, { courseId: 1, mode: inStore, start: freeFrom(3, '09:00') }),
    '当天在外地培训，抱歉',
  )
  order(shareholder, { courseId: 1, mode: inStore, start: freeFrom(4, '10:00') })
  order(counsellor, { courseId: 2, mode: atHome, start: freeFrom(2, '15:00') }, '右肩有旧伤，抬手会痛')

  use(diary).setRests(coach, day(2), [{ start_time: '12:00', end_time: '13:30' }])
}
