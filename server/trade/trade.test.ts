/*
 * Runs purchases and gifts through the app's own API clients against a studio made for each test,
 * then looks at the outcome in the answers or directly in the studio's areas. Each test makes its
 * studio first and then enters as a demo member, in whose name the requests go out. Time passes by
 * moving an offset, not by waiting.
 */
import { expect, test } from 'vitest'
import { bookingApi } from '@/api/BookingApi'
import { courseCardApi } from '@/api/CourseCardApi'
import { hallCourseApi } from '@/api/HallCourseApi'
import { memberApi } from '@/api/MemberApi'
import { orderOrigin } from '@/hooks/trade/order-origin'
import { memberRequest } from '@/ums'
import { enterAs } from '@/ums/demo'
import { classWith } from '../../tests/journeys/past-the-app'
import { useStudio } from '../../tests/studio'
import { members } from '../account/members'
import { catalogue } from '../practice/courses/catalogue'
import { rights } from '../practice/courses/rights'
import { coupons } from './coupons'
import { sales } from './sales'

const day = 24 * 3600_000

/** A studio whose clock can be put forward, and what a demo member may study there. */
function studioWithClock() {
  // The studio's `now` reads this offset at each call, so raising it takes effect at once.
  const clock = { ahead: 0 }
  const studio = useStudio({ now: () => Date.now() + clock.ahead })
  // Asks about the demo member `fresh`, so a test that uses it has to enter as that one.
  const mayStudy = (courseId: number) =>
    studio.use(rights).mayStudy(studio.use(members).demo.fresh, studio.use(catalogue).find(courseId))
  return { studio, clock, mayStudy }
}

test('a gift pack opens its courses for a week, and there is no second', async () => {
  const { clock, mayStudy } = studioWithClock()
  await enterAs('fresh')
  expect(mayStudy(102)).toBe(false)
  await memberApi.receivegift('newbie_pack')
  await expect(memberApi.receivegift('veteran_pack')).rejects.toMatchObject({ code: 'PACK_HELD' })
  expect([mayStudy(102), mayStudy(106)]).toEqual([true, false])
  // One second past the seven days, clear of the exact moment of expiry.
  clock.ahead = 7 * day + 1000
  expect(mayStudy(102)).toBe(false)
})

test('VIP opens its courses once it is paid, for a year', async () => {
  const { clock, mayStudy } = studioWithClock()
  await enterAs('fresh')
  const order = { ...orderOrigin(), id: 1, total: 199, actual_total: 199, payment: { channel: 30 } } as const
  const { trade_info } = await memberApi.getVipcreate(order)
  expect(mayStudy(105)).toBe(false)
  // The order alone has opened nothing; this reports its trade as paid, which runs what the
  // purchase left to be done.
  await memberRequest.post('demo/pay', trade_info?.app_order_data)
  expect(mayStudy(105)).toBe(true)
  clock.ahead = 366 * day
  expect(mayStudy(105)).toBe(false)
})

test('whoever earns by sales hears of money paid and of money given back', async () => {
  const { studio, clock } = studioWithClock()
  await enterAs('plain')
  const heard: number[] = []
  studio.use(sales).onSale(({ cents }) => heard.push(cents))
  // More than three free places leave room for the two that are booked below.
  const course_plan_id = classWith((free, { start }) => free > 3 && start > Date.now() + day)
  const { extra } = orderOrigin()
  const { id } = await hallCourseApi.createOrder(
    { course_plan_id, hall_id: 1, org_id: 1, amount: 2, payment: { channel: 20 }, from: 'app', extra },
    1,
  )
  clock.ahead = 3000
  await bookingApi.cancelBooking({ order_id: id, num: 1 }, 1)
  // Two places cost 17600 cents, and cancelling one gives back half, 8800, as a negative sale.
  expect(heard).toEqual([17600, -8800])
})

test('an online card takes each coupon that is offered for it; those that have run out count no more', async () => {
  const { studio } = studioWithClock()
  await enterAs('plain')
  const terms = { name: '购卡券', type: 1, discount: 20, uses: [3], days: 1, remark: '' } as const
  // `as const` makes `uses` read-only, so a fresh array takes its place.
  const { id } = studio.use(coupons).give(studio.use(members).demo.plain, { ...terms, uses: [3] })
  const offered = await hallCourseApi.coupon({ use_limit: '3,8' }, 4)
  expect(offered.map((coupon) => coupon.member_coupon_id)).toContain(id)
  const card = { course_card_spec_id: 401, hall_id: 4, privileges: { coupon: { id } } }
  expect(await courseCardApi.getCalculate(card, 1)).toMatchObject({ privilege_total: '20.00' })

  const counted = await hallCourseApi.couponsList({ time_available: true, used: 2 })
  expect(counted.filter(({ expiration_time }) => expiration_time! < studio.day(0))).toEqual([])
})
