/*
 * Gives the demo's members a past by sending purchases, studies and marks through the same
 * functions that serve real requests, with earlier dates. It looks courses and series up by id, so
 * the areas that add them have to be set up before it runs. `practised` is handed back for others
 * to add more.
 */
import { members } from '../../account/members.ts'
import type { Member } from '../../account/data/members.ts'
import type { Studio } from '../../core.ts'
import { catalogue } from './catalogue.ts'
import { collections } from './collections.ts'
import { courseOrders } from './orders.ts'
import { studies } from './studies.ts'

/** What the demo's members have bought, practised and collected before it began. */
export function demoStudies({ use, now }: Studio) {
  const { plain, vip, coach } = use(members).demo
  const { find } = use(catalogue)
  const { open, report } = use(studies)
  const daysAgo = (days: number) => now() - days * 24 * 3600_000

  /** Without `stoppedAt` it was practised to its end. */
  function practised(
    member: Member,
    id: number,
    days: number,
    how: { lesson?: number; stoppedAt?: number } = {},
  ) {
    const course = find(id)
    // Courses without lessons leave this undefined, and the length of the course itself counts
    // below.
    const lesson = course.lessons[how.lesson ?? 0]
    const study = open(member, course, lesson, daysAgo(days))
    // Course 207 with `stoppedAt: 96` reports 96 seconds, course 203 without it the whole film.
    const time = how.stoppedAt ?? (lesson ?? course).seconds
    // The points for them are among those that the member begins with.
    member.points -= report(study, { time, schedule_time: time }) ?? 0
    // A study that was stopped stays open, as if the member had yet to leave it.
    study.isLeft = !how.stoppedAt
  }

  // Bought the day before the first lesson. Lessons 0 and 1 are then finished in turn, and the
  // third breaks off after 47 seconds.
  use(courseOrders).bought(vip, find(103), daysAgo(12))
  practised(vip, 103, 11)
  practised(vip, 103, 9, { lesson: 1 })
  practised(vip, 103, 0, { lesson: 2, stoppedAt: 47 })
  practised(vip, 203, 2)
  practised(vip, 207, 0, { stoppedAt: 96 })

  practised(plain, 101, 4)
  practised(plain, 206, 3)
  practised(plain, 210, 3)
  practised(plain, 204, 0, { stoppedAt: 65 })
  practised(coach, 211, 1)

  const { add } = use(collections)
  for (const member of [plain, vip]) {
    add(member, 0, 105)
    add(member, 1, 204)
    add(member, 1, 206)
    // Kind 2 is a series; `add` refuses it unless the follow-along courses have offered theirs by
    // now.
    add(member, 2, 3)
  }

  return { practised }
}
