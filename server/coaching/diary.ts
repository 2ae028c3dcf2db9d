import dayjs from 'dayjs'
import { classModes, type ClassMode } from '../../src/api/records/coaching.ts'
import type { RestTimeRange } from '../../src/api/records/workbench.ts'
import type { Booking } from '../booking/booking.ts'
import { bookings } from '../booking/bookings.ts'
import type { Studio } from '../core.ts'
import type { Coach } from './data/coaches.ts'

/** Moments in ms. */
export interface Span {
  start: number
  end: number
}

const minute = 60_000
const grid = 5 * minute
const workingDay: RestTimeRange = { start_time: '07:00', end_time: '22:00' }
/** Bookings open this many days ahead. */
const horizon = 9

/** A coach has to answer an order so many ms before its class. */
export const answerBy = (mode: ClassMode) => (mode === classModes.online ? 90 : 240) * minute
/** And is left at least this long for it. */
const timeToAnswer = 30 * minute

const spanOf = (date: string, { start_time, end_time }: RestTimeRange): Span => ({
  start: dayjs(`${date} ${start_time}`).valueOf(),
  end: dayjs(`${date} ${end_time}`).valueOf(),
})

/**
 * When coaches can be booked: all day, but for their rest times and their private classes. The timetable doesn't
 * count: it is made up studio by studio, and would leave nobody a free hour.
 */
export function diary(studio: Studio) {
  const { now, day } = studio
  const orders = studio.use(bookings)
  const rests = new Map<string, RestTimeRange[]>()

  const restsOn = (coach: Coach, date: string) => rests.get(`${coach.id} ${date}`) ?? []

  /** An order holds its time from its payment on. */
  const holdsTime = ({ status }: Booking) => [5, 20, 40].includes(status)

  function busyOn(coach: Coach, date: string): Span[] {
    const booked = orders.privateWith(coach).filter(holdsTime)
    return [
      ...restsOn(coach, date).map((rest) => spanOf(date, rest)),
      ...booked.map(({ plan }) => plan).filter(({ start }) => dayjs(start).isSame(date, 'day')),
    ]
  }

  /**
   * The starts that a day offers to a class of `length` ms: from `first` to `last`, but none that lies strictly
   * inside a span of `taken`. `isClosed`: the day is too near, too far off, or past.
   */
  function startsOn(coach: Coach, date: string, mode: ClassMode, length: number) {
    const hours = spanOf(date, workingDay)
    const earliest = Math.ceil((now() + answerBy(mode) + timeToAnswer) / grid) * grid
    const first = Math.max(hours.start, earliest)
    const last = hours.end - length
    return {
      hours,
      first,
      last,
      taken: busyOn(coach, date).map(({ start, end }): Span => ({ start: start - length, end })),
      isClosed: !(first <= last) || date > day(horizon),
    }
  }

  const dateOf = ({ start }: Span) => dayjs(start).format('YYYY-MM-DD')

  return {
    restsOn,
    setRests: (coach: Coach, date: string, times: RestTimeRange[]) =>
      void rests.set(`${coach.id} ${date}`, times),
    startsOn,
    /** The day offers that start, whoever may have taken it. */
    isOffered(coach: Coach, span: Span, mode: ClassMode) {
      const { first, last, isClosed } = startsOn(coach, dateOf(span), mode, span.end - span.start)
      return !isClosed && span.start >= first && span.start <= last
    },
    isFree: (coach: Coach, span: Span) =>
      !busyOn(coach, dateOf(span)).some(({ start, end }) => start < span.end && span.start < end),
  }
}
