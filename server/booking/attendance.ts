/*
 * Turns a member's attended bookings into entries of the practice log. The function given to
 * `include` reads the bookings whenever it is called, so nothing is stored here.
 */
import type { Studio } from '../core.ts'
import { practiceLog, type Practice } from '../practice/practice-log.ts'
import { bookings } from './bookings.ts'
import type { ScheduledClass } from './timetable.ts'

const privateTypes = { 1: 'onlinePrivate', 2: 'privateAtHome', 3: 'privateInStudio' } as const

/**
 * The meeting is looked at first, so for a private class its mode decides and the course type
 * isn't read. A type 4 course held online gives `onlineSmall`.
 */
function typeOf({ online, course, meeting }: ScheduledClass): Practice['type'] {
  if (meeting) return privateTypes[meeting.mode]
  if (course.type === 3) return 'enterprise'
  if (course.type === 4) return online ? 'onlineSmall' : 'studioSmall'
  return online ? 'onlineGroup' : 'studioGroup'
}

/** A class that a member signed in to stands in their practice log from its beginning. */
export function attendance(studio: Studio) {
  const { of } = studio.use(bookings)

  studio.use(practiceLog).include((member) =>
    of(member)
      .filter(({ status, plan }) => status === 40 && plan.start <= studio.now())
      .map(({ plan }) => ({
        type: typeOf(plan),
        name: plan.course.name,
        seconds: (plan.end - plan.start) / 1000,
        status: 'completed',
        startedAt: plan.start,
        hallId: plan.online || plan.meeting ? undefined : plan.hall.id,
      })),
  )
}
