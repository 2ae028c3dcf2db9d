import { channels } from '../../src/api/records/orders.ts'
import { appraisals } from './appraisals.ts'
import { bookingPrices, type Quote } from './booking-price.ts'
import type { Booking } from './booking.ts'
import { bookings } from './bookings.ts'
import type { Studio } from '../core.ts'
import type { Member } from '../account/data/members.ts'
import { serverTime } from '../formats.ts'
import { members } from '../account/members.ts'
import { places } from './places.ts'
import { classesOn, classId, classOf, type ScheduledClass } from './timetable.ts'
import { visits } from './visits.ts'

/** The money of the demo's bookings is history: it isn't taken from anywhere. */
export const settled = (
  plan: ScheduledClass,
  channel: typeof channels.balance | typeof channels.unionCard,
): Quote => ({
  places: 1,
  price: plan.course.price,
  off: 0,
  isWelfare: false,
  means: [{ channel, amount: plan.course.price, take() {}, giveBack() {} }],
})

/** What the demo members have booked before anybody opens the app. */
export function demoBookings(studio: Studio) {
  const { now, day } = studio
  const { demo } = studio.use(members)
  const { open, of } = studio.use(bookings)
  const { allot } = studio.use(places)
  const { add: addVisit } = studio.use(visits)
  const { add: addComment } = studio.use(appraisals)
  const quote = studio.use(bookingPrices)

  const order = (member: Member, plan: ScheduledClass, price: Quote) => open({ member, plan, quote: price })

  function past(member: Member, hallId: number, ago: number, hour: number, status = 40): Booking {
    const plan = classOf(classId(hallId, day(-ago), hour))!
    const booking = order(member, plan, settled(plan, 20))
    booking.status = status
    if (status === 40) {
      booking.signedAt = plan.start - 600_000
      addVisit(member, hallId)
    }
    return booking
  }

  /** Nobody can be in two classes at once. */
  const isFree = (member: Member, { start, end }: ScheduledClass) =>
    of(member).every(({ plan }) => plan.end <= start || plan.start >= end)

  const coming = (member: Member, hallId: number, fits: (plan: ScheduledClass) => boolean) =>
    [0, 1, 2, 3, 4, 5, 6, 7, 8]
      .flatMap((offset) => classesOn(hallId, day(offset), now()))
      .find((plan) => plan.start > now() && fits(plan) && isFree(member, plan))!

  /** The next class that the member has time for, paid with a card or the balance. */
  function next(member: Member, hallId: number, cardId?: number) {
    const plan = coming(member, hallId, ({ course }) => course.type !== 3)
    const price = cardId
      ? quote(member, plan, {
          amount: 1,
          payment: { channel: channels.courseCard, member_course_card_id: cardId },
        })
      : settled(plan, 20)
    const booking = order(member, plan, price)
    // In a full class the member is one of those who hold its places.
    if (!allot(booking)) booking.status = 20
  }

  const { plain, vip } = demo
  past(plain, 1, 1, 18)
  past(plain, 4, 2, 20)
  const told = past(plain, 1, 4, 10)
  addComment(told, {
    coach_score: 5,
    comment_tags: ['口令清晰', '耐心细致'],
    content: '第一次上这位老师的课，节奏很舒服，结束后整个人都轻了。',
    reply_content: '谢谢小满的喜欢，我们下节课见！',
    reply_at: serverTime(told.plan.end + 3 * 3600_000),
  })
  past(plain, 1, 6, 19, 20)
  past(plain, 1, 9, 12, -20)
  past(vip, 2, 2, 9)
  past(vip, 2, 5, 9)

  next(plain, 1, 3002)
  next(plain, 4, 3004)
  // Her first, and so the one that can be signed in to at once.
  next(vip, 4)
  next(vip, 2, 3008)
  // Booked by the company for its people: no first visit of the member's own.
  const company = coming(plain, 2, ({ course }) => course.type === 3)
  order(plain, company, settled(company, 50)).status = 20
}
