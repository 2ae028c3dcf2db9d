import dayjs from 'dayjs'
import { classModes, type ClassMode } from '../../src/api/records/coaching.ts'
import type { Member } from '../account/data/members.ts'
import { hallOf, isOnline } from '../booking/data/halls.ts'
import type { Studio } from '../core.ts'
import { memberAddresses } from './member-addresses.ts'
import { privateOrders } from './private-orders.ts'
import { priceOf, roster } from './roster.ts'

/** How a request names a private class. Each says only as much as its page knows. */
export interface PrivateFields {
  course_id?: unknown
  coach_id?: unknown
  hall_id?: unknown
  class_mode?: unknown
  date?: string
  course_date?: string
  start_time?: string
  private_education_type?: unknown
  store_address_key?: string
  member_address_id?: unknown
}

/** Where a request names no mode, its hall does: the class is held in that studio, or online. */
export function modeOf({ class_mode, hall_id }: PrivateFields): ClassMode {
  const named = Object.values(classModes).find((mode) => mode === Number(class_mode))
  return named ?? (isOnline(Number(hall_id)) ? classModes.online : classModes.inStore)
}

/** Reads the private class that a member asks about. */
export function privateWishes({ use, day }: Studio) {
  const { planOf } = use(privateOrders)
  const { homeOf } = use(memberAddresses)
  const coaches = use(roster)

  return function wishedClass(member: Member, asked: PrivateFields) {
    const { course_id, date = asked.course_date ?? day(0), start_time = '12:00' } = asked
    const mode = modeOf(asked)
    // Cards are asked for by the course alone: they fit whoever teaches it.
    const anyCoach = coaches.all.find((coach) => priceOf(coach, Number(course_id), mode) !== undefined)
    return planOf({
      coachId: asked.coach_id ?? anyCoach?.id,
      courseId: course_id,
      mode,
      start: dayjs(`${date} ${start_time}`).valueOf(),
      rate: Number(asked.private_education_type ?? 1),
      venueKey: asked.store_address_key,
      home: asked.member_address_id ? homeOf(member, asked.member_address_id) : undefined,
      hall: asked.class_mode ? undefined : hallOf(asked.hall_id),
    })
  }
}
