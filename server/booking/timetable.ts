import type { Hall } from '../../src/api/records/classes.ts'
import type { ClassMode } from '../../src/api/records/coaching.ts'
import { coaches, residentOf, type Coach } from '../coaching/data/coaches.ts'
import { enterpriseCourse, groupCourses, onlineCourses, type Course } from './data/courses.ts'
import { hallOf, isOnline, levels } from './data/halls.ts'

/** Where the coach and the member of a private class meet. */
export interface Meeting {
  mode: ClassMode
  /** How many times the course's standard length. */
  rate?: number
  address?: string
  /** Longitude first. */
  point?: string
  /** Who opens the door at a home visit. */
  contact?: { name: string; mobile: string }
}

/** A class as it was planned, with the places that people outside the demo hold. */
export interface ScheduledClass {
  id: number
  hall: Hall
  course: Omit<Course, 'coaches'>
  coach: Coach
  room: { id: number; name: string }
  online: boolean
  /** Only private classes have one. */
  meeting?: Meeting
  /** Moments in ms. */
  start: number
  end: number
  places: number
  booked: number
  /** Most people who may wait for a place. */
  queue: number
  /** Places for people who pay with a welfare card. */
  welfare: number
  /** Places kept for people new to the studio. */
  newcomers: number
}

export const classModeOf = ({ meeting, online }: ScheduledClass) => meeting?.mode ?? (online ? 1 : 3)

/** The place of a class as the app reads it. A studio has its latitude first. */
export const whereIs = ({ meeting, hall }: ScheduledClass) =>
  meeting
    ? { address: meeting.address ?? '', store_point: meeting.point ?? '' }
    : { address: hall.address, store_point: (hall.longitude_latitude ?? '').split(',').reverse().join(',') }

const hour = 3600_000
const firstHour = 7
const lastHour = 20

/** How full the classes of a day are, one after the other, and whether people can queue. */
const crowds = [
  { free: 9, queue: 5 },
  { free: 1, queue: 5 },
  { free: 12, queue: 5 },
  { free: 0, queue: 5 },
  { free: 6, queue: 5 },
  { free: 1, queue: 0 },
  { free: 0, queue: 0 },
  { free: 4, queue: 5 },
] as const

/** The id tells studio, day and hour, so that every class can be worked out again from its id. */
export const classId = (hallId: number, date: string, hourOfDay: number) =>
  Number(`${hallId}${date.replaceAll('-', '').slice(2)}${String(hourOfDay).padStart(2, '0')}`)

export function classOf(id: unknown): ScheduledClass | undefined {
  const [, hallId, ...numbers] = /^(\d)(\d\d)(\d\d)(\d\d)(\d\d)$/.exec(String(id)) ?? []
  const hall = hallOf(hallId)
  const [year = 0, month = 0, day = 0, hourOfDay = 0] = numbers.map(Number)
  if (!hall || month > 12 || day > 31 || hourOfDay > 23) return undefined

  const start = new Date(2000 + year, month - 1, day, hourOfDay, minuteOf(hall.id)).getTime()
  const date = month * 31 + day
  const turn = turnOf(hall.id, start)
  const crowd = crowds[(hourOfDay + date + hall.id * 3) % crowds.length]!
  const online = isOnline(hall.id)
  const course = courseOf(hall.id, turn)
  const places = online ? 12 : 16
  const hasRights = !online && course.price > 0
  return {
    id: Number(id),
    hall,
    course,
    coach: coachOf(hall.id, start),
    room: online ? { id: Number(id), name: '直播教室' } : roomOf(hall.id, turn),
    online,
    start,
    end: start + hour,
    places,
    booked: places - crowd.free,
    queue: crowd.queue,
    welfare: hasRights && turn % 3 === 0 ? 3 : 0,
    newcomers: hasRights && crowd.free > 5 ? 2 : 0,
  }
}

/** Studios begin at different minutes, so that something begins every quarter of an hour. */
const minuteOf = (hallId: number) => ((hallId - 1) * 15) % 60

/** Where the round of courses, coaches and rooms stands at a studio in the hour of that moment. */
function turnOf(hallId: number, moment: number) {
  const time = new Date(moment)
  return time.getHours() + ((time.getMonth() + 1) * 31 + time.getDate() + hallId) * 5
}

function plannedCoach(hallId: number, moment: number): Coach {
  // The demo's own coach ends her days in the first studio: its code has a class for her whenever it is scanned.
  if (hallId === 1 && new Date(moment).getHours() >= 18) return coaches[0]
  const turn = turnOf(hallId, moment)
  const { coaches: able } = courseOf(hallId, turn)
  return coaches[able[turn % able.length]!]!
}

/** Which studio has the first call on a coach: the online classes, and the test studio last. */
const precedence = [4, 1, 2, 3, 5]

/** Nobody teaches in two places at once. */
function coachOf(hallId: number, start: number): Coach {
  const coach = plannedCoach(hallId, start)
  const isAway = precedence.slice(0, precedence.indexOf(hallId)).some((other) => {
    // The other studio's classes of two hours reach into this one.
    const neighbour = Math.sign(minuteOf(hallId) - minuteOf(other)) * hour
    return [start, start + neighbour].some((moment) => plannedCoach(other, moment) === coach)
  })
  return isAway ? residentOf(hallId, turnOf(hallId, start)) : coach
}

function courseOf(hallId: number, turn: number): Course {
  if (hallId === 2 && turn % 11 === 0) return enterpriseCourse
  const taught = (isOnline(hallId) ? onlineCourses : groupCourses).filter(
    ({ level }) => !level || levels[hallId]?.some(({ id }) => id === level),
  )
  return taught[turn % taught.length]!
}

/** Some classes of the third studio are held on the lawn, which isn't a room. */
function roomOf(hallId: number, turn: number) {
  if (hallId === 3 && turn % 4 === 0) return { id: 0, name: '' }
  const number = (turn % 2) + 1
  return { id: hallId * 10 + number, name: `${number}号教室` }
}

/**
 * The classes of a day. Studios sleep at night; a demo may be looked at then too, so the class that runs and
 * the next three are always there.
 */
export function classesOn(hallId: number, date: string, now: number): ScheduledClass[] {
  return Array.from({ length: 24 }, (_, hourOfDay) => hourOfDay).flatMap((hourOfDay) => {
    const plan = classOf(classId(hallId, date, hourOfDay))
    const isDay = hourOfDay >= firstHour && hourOfDay <= lastHour
    const isNear = plan && plan.start > now - 1.5 * hour && plan.start <= now + 3 * hour
    return plan && (isDay || isNear) ? [plan] : []
  })
}
