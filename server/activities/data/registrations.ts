/*
 * Fills the registrations at the start, so that the demo has members at different points of the
 * activities. Everything goes through `join`, which dates a registration and hands it to `add`;
 * the works come from the rows in works.ts.
 */
import type { DemoName } from '../../account/data/members.ts'
import { pictureOf } from '../../media/library.ts'
import type { Participant, Registration, Work } from '../registration.ts'
import { guestWorks, ownWork } from './works.ts'

interface Demo {
  people: Record<DemoName, Participant>
  at: (days: number, time: string) => number
  day: (offset: number) => string
  add: (activityId: number, member: Participant, some: Partial<Registration>) => Registration
}

/** The plain member is in the middle of several activities; the others have nearly all of them before them. */
export function demoRegistrations({ people: { plain, vip }, at, day, add }: Demo) {
  // An order exists only if `add` has made one; it then counts as paid 40 seconds after signing
  // up.
  const join = (activityId: number, daysAgo: number, some: Partial<Registration> = {}, member = plain) => {
    const createdAt = at(-daysAgo, '10:24')
    const registration = add(activityId, member, { createdAt, ...some })
    if (registration.order) registration.order.paidAt = createdAt + 40_000
  }
  // The spread comes last, so a row may override the defaults. It also copies fields beyond the
  // three in the type, such as `category` and `otherVotes`.
  const work = (id: number, daysAgo: number, some: Pick<Work, 'title' | 'type' | 'content'>): Work => ({
    id,
    fields: {},
    savedAt: at(-daysAgo, '21:00'),
    changes: 0,
    votes: [],
    ...some,
  })

  join(12, 60, { works: [work(1, 55, ownWork)] })
  join(10, 6, { isCancelled: true })
  // Six of the seven days are done, leaving today's open.
  join(9, 7, {
    clockIns: new Map([6, 5, 4, 3, 2, 1].map((ago) => [day(-ago), pictureOf('woman', ago)])),
  })
  join(5, 5)
  join(11, 4)

  const startedAt = at(-1, '20:15')
  // Object keys are strings, hence `Number`. Question 4 is left out and so has no answer.
  const given = Object.entries({ 1: 'B', 2: 'C', 3: 'ABD', 5: 'A' }).map(
    ([id, solution]) => [Number(id), { solution, seconds: 9, at: startedAt }] as const,
  )
  join(7, 1, { rounds: [{ startedAt, given: new Map(given) }] })
  join(2, 1)
  join(2, 1, {}, vip)
  join(8, 1)

  guestWorks.forEach(({ activityId, author, school, instructor, ...some }, index) => {
    // Both dates lie within the sign-up time of their activity: 70 to 45 days ago for 12, from 8
    // days ago for 6.
    const daysAgo = activityId === 12 ? 50 : 3
    const answers = Object.entries({ school, instructor }).map(([key, value]) => ({ key, value }))
    const guest = { id: 9001 + index, nickname: author, avatar: `avatar/${30 + index}.jpg` }
    const works = [work(2 + index, daysAgo, some)]
    // Leaving the group at the moment of saving takes the guests of activity 6 past its group
    // step.
    join(activityId, daysAgo, { answers, works, leftGroupAt: works[0]!.savedAt }, guest)
  })
}
