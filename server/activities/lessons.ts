/*
 * Turns a planned class into the form sent to clients and tells when signing in is possible: for a
 * class at 20:00, after 19:30 and until it ends.
 */
import type { Lesson } from '../../src/api/records/activities.ts'
import { coaches } from '../coaching/data/coaches.ts'
import { serverTime } from '../formats.ts'
import { minute, type LiveClass } from './plan.ts'

/**
 * The coach's name is left undefined when no coach has the id.
 */
export const describeLesson = ({ id, title, coachId, start, end }: LiveClass): Lesson => ({
  id,
  title,
  coach_name: coaches.find((coach) => coach.id === coachId)?.name,
  start_time: serverTime(start),
  end_time: serverTime(end),
})

/** For members and coach alike. */
export const isSignInOpen = ({ start, end }: LiveClass, now: number) => now > start - 30 * minute && now < end
