/*
 * Gives every offer row a start and an end time and looks offers up by course and id. `describe`
 * shows an offer whatever the time is, while `running` returns it only within its period, for the
 * pricing of an order.
 */
import type { DiscountSingle } from '../../../src/api/records/courses.ts'
import { refuse } from '../../answers.ts'
import type { Studio } from '../../core.ts'
import { serverTime, yuan } from '../../formats.ts'
import type { Course } from './catalogue.ts'
import { offerRows } from './data/offers.ts'

/** Special prices and free claims, for whoever comes by a link that names one. */
export function offers({ day, now }: Studio) {
  const all = offerRows.map((row) => ({
    ...row,
    start_time: day(row.from, '00:00'),
    end_time: day(row.until, '23:59'),
  }))
  // Ids from a request may be text, hence the Number. The course has to match as well, so an offer
  // can't lower the price of another course.
  const find = (course: Course, id: unknown) =>
    all.find((offer) => offer.id === Number(id) && offer.courseId === course.id)

  return {
    describe(course: Course, id: unknown): DiscountSingle | null {
      const offer = find(course, id)
      if (!offer) return null
      const { start_time, end_time, price, days } = offer
      return { start_time, end_time, status: 1, price: yuan(price), valid_days: days }
    },

    /** Refuses one that can't be taken now. */
    running(course: Course, id: unknown) {
      const offer = find(course, id)
      const time = serverTime(now())
      // The times are compared as text, both ends included. An unknown offer ends up in the same
      // refusal as one outside its period.
      const isRunning = offer && offer.start_time <= time && time <= offer.end_time
      return isRunning ? offer : refuse(400, 'OFFER_ENDED', '限时活动已失效')
    },
  }
}
