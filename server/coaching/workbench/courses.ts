/*
 * Lets coaches manage `coach.prices`, the record from course id to cents that lives on the roster.
 * `priceOf` reads the same record, so a change here counts for the next class that is planned.
 * Requests carry amounts in yuan: `readPrices` turns them into checked cents, and `describe` turns
 * cents back for the answers.
 */
import type { CatalogueCourse, CoachPrivateCourse, CoursePrices } from '../../../src/api/records/workbench.ts'
import type { Amount } from '../../../src/api/types.ts'
import { readAmount } from '../../../src/utils/money.ts'
import { refuse } from '../../answers.ts'
import type { Studio } from '../../core.ts'
import { yuan } from '../../formats.ts'
import { privateCourses, type PrivateCourse } from '../data/private-courses.ts'
import type { Prices } from '../data/teaching.ts'
import { roster, type RosterCoach } from '../roster.ts'
import { access } from './access.ts'

const findCourse = (id: unknown) =>
  privateCourses.find((course) => course.id === Number(id)) ?? refuse(400, 'COURSE_NOT_FOUND', '课程不存在')

/**
 * A course priced at 0 has no reference price and shows null.
 */
const referenceOf = ({ price }: PrivateCourse) => (price ? yuan(price) : null)

/** The prices that a request sets. Those that it doesn't name stay as they are. */
function readPrices(
  course: PrivateCourse,
  { price, onsite_price, store_price }: Partial<CoursePrices>,
): Prices {
  function centsOf(amount: Amount | undefined) {
    // Rounding removes floating-point error: 19.99 * 100 is 1998.9999999999998 and becomes 1999.
    const cents = Math.round(readAmount(String(amount)) * 100)
    // The condition is negated as a whole so that NaN is refused too: NaN > 0 is false.
    if (!(cents > 0 && Number.isSafeInteger(cents))) refuse(400, 'INVALID_PRICE', '请输入正确的价格')
    // The reference price is the floor, and a price equal to it passes.
    if (cents < course.price) refuse(400, 'PRICE_TOO_LOW', `价格不可低于参考价${yuan(course.price)}元`)
    return cents
  }
  const inStore = store_price?.map((venue) => [venue.key, centsOf(venue.price)])
  // Keys that weren't sent are left out, not set to undefined, because the update spreads this
  // result over the present prices and undefined would wipe them.
  return {
    usual: centsOf(price),
    ...(onsite_price !== undefined && { atHome: centsOf(onsite_price) }),
    ...(inStore && { inStore: Object.fromEntries(inStore) }),
  }
}

/**
 * The coach must already offer the course, or the destructuring fails. The list filters for that
 * first.
 */
function describe(coach: RosterCoach, course: PrivateCourse): CoachPrivateCourse {
  const { usual, atHome, inStore = {} } = coach.prices[course.id]!
  return {
    course_id: course.id,
    coach_id: coach.id,
    course_name: course.name,
    duration: course.minutes,
    introduction: course.introduction,
    price: yuan(usual),
    default_price: yuan(usual),
    reference_price: referenceOf(course),
    onsite_price: atHome ? yuan(atHome) : null,
    store_price: Object.entries(inStore).map(([key, cents]) => ({ key, price: yuan(cents) })),
  }
}

/** The private courses that a coach offers, and at which prices. */
export function courses(studio: Studio) {
  const { get, post } = studio
  const { privateCoachOf } = studio.use(access)
  const { all: coaches } = studio.use(roster)

  get('hall/course/member/coach/private-course-list', (call) => {
    const coach = privateCoachOf(call)
    return privateCourses.filter(({ id }) => coach.prices[id]).map((course) => describe(coach, course))
  })

  get('hall/course/index/get-list', ({ query }) => {
    // An id that fits no coach excludes nothing, so the full catalogue comes back.
    const offered = coaches.find(({ id }) => id === Number(query.exclude_coach_id))?.prices ?? {}
    return privateCourses
      .filter(({ id }) => !offered[id])
      .map((course): CatalogueCourse => {
        const { id, name, minutes, introduction } = course
        return { id, name, duration: minutes, introduction, price: referenceOf(course) }
      })
  })

  post<CoursePrices>('hall/course/member/coach/add-course', (call) => {
    // `prices` is the coach's own record, not a copy, so assigning to it changes the roster.
    const { prices } = privateCoachOf(call)
    const course = findCourse(call.body.course_id)
    if (prices[course.id]) refuse(400, 'COURSE_OFFERED', '您已添加该课程')
    prices[course.id] = readPrices(course, call.body)
    return { success: true }
  })

  post<CoursePrices>('hall/course/member/coach/update-course-price', (call) => {
    const { prices } = privateCoachOf(call)
    const course = findCourse(call.body.course_id)
    const present = prices[course.id] ?? refuse(400, 'COURSE_NOT_FOUND', '您未添加该课程')
    // The merge is shallow: a sent `store_price` replaces the whole venue map. With venues a and b
    // priced, sending only a drops b, which then falls back to the usual price.
    prices[course.id] = { ...present, ...readPrices(course, call.body) }
    return { success: true }
  })

  studio.delete('hall/course/member/coach/delete-course', (call) => {
    // Deleting a course that isn't offered succeeds and changes nothing. Orders already made keep
    // their price, which `planOf` copied into the plan.
    delete privateCoachOf(call).prices[findCourse(call.query.course_id).id]
    return { success: true }
  })
}
