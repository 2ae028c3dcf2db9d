import type { Page } from '@playwright/test'
import { classesOn, type ScheduledClass } from '../../server/booking/timetable.ts'
import { formatTime } from '../../src/utils/time.ts'
import { recordsOf } from '../records.ts'

export const inDays = (days: number) => formatTime(Date.now() + days * 24 * 3600_000)

/**
 * The first studio's next class with so many free places, at the price that the journeys count on. Not every day has
 * a full one that takes a queue.
 */
export const classWith = (fits: (free: number, plan: ScheduledClass) => boolean) =>
  [1, 2, 3, 4]
    .flatMap((days) => classesOn(1, inDays(days), 0))
    .find((plan) => plan.course.price === 8800 && fits(plan.places - plan.booked, plan))!.id

/** Calls the studio past the app, as a member on another phone. */
export async function elsewhere(page: Page, as: string) {
  const login = await page.request.post('/api/demo/login', { data: { as } })
  const headers = { Authorization: `Bearer ${(await login.json()).data.access_token}` }
  return {
    post: async (path: string, data: object) =>
      (await (await page.request.post(`/api/${path}`, { headers, data })).json()).data,
    /** What the studio has taken and given back for a class, by its own records. */
    async records(id: number) {
      const answer = await page.request.get('/api/demo/bookings', { headers })
      return recordsOf(id, (await answer.json()).data)
    },
    /** The member's latest study, as the studio has it. */
    async lastStudy() {
      const answer = await page.request.get('/api/demo/studies', { headers })
      return (await answer.json()).data.at(-1)
    },
    book: (id: number, how: object = {}) =>
      page.request.post('/api/hallcore/course/member/course-plan-order/create', {
        headers,
        data: { course_plan_id: id, amount: 1, payment: { channel: 20 }, ...how },
      }),
  }
}
