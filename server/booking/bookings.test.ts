/*
 * Tests booking from end to end: the app's own API calls go to a studio server set up before each
 * test, and the results are read back through further calls. Time is a faked `Date` that the tests
 * push forward; work that has fallen due is done at the next request, so a test waits first and
 * then asks. Most sums rest on classes at 88 yuan. Calls are made as the member entered last, so a
 * test that changes to `vip` has to change back.
 */
import { beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest'
import { bookingApi } from '@/api/BookingApi'
import { courseCardApi } from '@/api/CourseCardApi'
import { courseCommentApi } from '@/api/CourseCommentApi'
import { hallCourseApi, type BookingRequest } from '@/api/HallCourseApi'
import type { CoursePlan } from '@/api/records/classes'
import type { CreatedOrder, OrderPayment } from '@/api/records/orders'
import { memberRequest } from '@/ums'
import { enterAs } from '@/ums/demo'
import { useStudio } from '../../tests/studio'

const minute = 60_000
/**
 * Longer than the server takes to settle a paid booking: right after the order its status is 2,
 * after this wait 20.
 */
const settled = 3000

let studio: ReturnType<typeof useStudio>

beforeEach(async () => {
  // A Wednesday morning. Only the clock stands still, so that nothing has to be waited for.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2030, 2, 6, 8, 40) })
  onTestFinished(() => void vi.useRealTimers())
  studio = useStudio()
  await enterAs('plain')
})

/**
 * Only moves the clock. The agenda does nothing until the next request, when it runs what is due
 * in order of time.
 */
const wait = (ms: number) => vi.setSystemTime(Date.now() + ms)

/** The first class of a studio, from tomorrow on, that is as the test needs it. */
async function findClass(fits: (plan: CoursePlan) => boolean, hallId = 1) {
  for (let offset = 1; offset < 8; offset++) {
    const { data } = await hallCourseApi.getList({ hall_id: hallId, date: studio.day(offset), size: 50 })
    // Holding the price at 88 yuan lets the tests name sums such as '68.00' or 8800 cents
    // outright.
    const found = data.find((plan) => Number(plan.price) === 88 && fits(plan))
    if (found) return found
  }
  throw new Error('The timetable has no such class')
}
/**
 * The tests book up to three places at once, so more than three have to be free. Classes with
 * places for new members are left out, as those aren't open to everybody.
 */
const roomy = ({ current_status, max_order, has_order, new_member_amount }: CoursePlan) =>
  current_status === 1 && max_order - has_order > 3 && !new_member_amount

const fiftyCard = { channel: 10, member_course_card_id: 3002 } as const
const balance = { channel: 20 } as const
const wechat = { channel: 30 } as const
/**
 * The quote reads only the id, so name and amount are there just to complete the type.
 */
const coupon = (id: number) => ({ privileges: [{ id, name: '', amount: 0 }] })

function order(plan: CoursePlan, payment: OrderPayment, more: Partial<BookingRequest> = {}): BookingRequest {
  const { id, hall_id, organization_id } = plan
  return {
    course_plan_id: id,
    hall_id,
    org_id: organization_id,
    amount: 1,
    payment,
    from: 'app',
    extra: { app_id: '' },
    ...more,
  }
}
const book = (plan: CoursePlan, payment: OrderPayment, more?: Partial<BookingRequest>) =>
  hallCourseApi.createOrder(order(plan, payment, more), plan.hall_id)
const price = (plan: CoursePlan, payment: OrderPayment, more?: Partial<BookingRequest>) =>
  hallCourseApi.calculate(order(plan, payment, more), plan.hall_id)
/**
 * Stands for paying in WeChat: the payment data of the created order goes back to the server,
 * which then takes the money.
 */
const pay = ({ trade_info }: CreatedOrder) => memberRequest.post('demo/pay', trade_info?.app_order_data)

/**
 * An empty `hall_id` switches off the hall check of the detail request, so the id alone finds the
 * booking among the member's own.
 */
const bookingOf = ({ id }: CreatedOrder) => bookingApi.getBookingDetail({ id, hall_id: '' })
const statusOf = async (created: CreatedOrder) => (await bookingOf(created)).items.at(-1)?.status
const cancel = (created: CreatedOrder, num = 1) => bookingApi.cancelBooking({ order_id: created.id, num }, 1)

const takenIn = async ({ id }: CoursePlan) => (await hallCourseApi.courseDetail(id)).has_order
const cardUses = async () =>
  (await courseCardApi.getCardList(true)).find(({ id }) => id === fiftyCard.member_course_card_id)?.balance
const money = async () => Number((await hallCourseApi.accountDetail(1)).balance)
const hasCoupon = async (id: number) =>
  (await hallCourseApi.coupon({ use_limit: 1, hall_id: 1 }, 1)).some((one) => one.member_coupon_id === id)

/** What the server took and gave back, by way of payment. */
async function movementsOf({ id }: CreatedOrder) {
  // Amounts are cents for money, uses for a course card and 1 for a coupon; what was given back is
  // below zero.
  type Record = { id: number; movements: { channel: unknown; amount: number }[] }
  const records = await memberRequest.get<Record[]>('demo/bookings')
  return records.find((record) => record.id === id)!.movements.map(({ channel, amount }) => [channel, amount])
}

describe('a booking', () => {
  test('by card takes uses and places, and gives them back one by one', async () => {
    const plan = await findClass(roomy)
    const uses = Number(await cardUses())
    const created = await book(plan, fiftyCard, { amount: 3, remark: '左膝有旧伤' })
    expect(created).toMatchObject({ success: true })
    expect(await statusOf(created)).toBe(2)

    wait(settled)
    expect(await bookingOf(created)).toMatchObject({
      display_status: 20,
      total: 3,
      has_order: 3,
      remark: '左膝有旧伤',
      course_card: { name: '五十次团课卡' },
    })
    expect([await cardUses(), await takenIn(plan)]).toEqual([uses - 3, plan.has_order + 3])

    // Three places cost three uses. Going from 3 held places to 1 gives back 3 - 1 = 2 uses, and
    // the last follows with the next cancellation.
    await cancel(created, 2)
    expect([await cardUses(), await takenIn(plan)]).toEqual([uses - 1, plan.has_order + 1])
    await cancel(created)
    expect([await cardUses(), await takenIn(plan)]).toEqual([uses, plan.has_order])
    expect(await statusOf(created)).toBe(-20)
  })

  test('by WeChat counts once it is paid, and uses the coupon only then', async () => {
    const plan = await findClass(roomy)
    const created = await book(plan, wechat, coupon(5001))
    wait(settled)
    // The wait changes nothing here: the unpaid order stays at 3 and the coupon is still in the
    // wallet, since the means are taken on payment.
    expect([await statusOf(created), await hasCoupon(5001)]).toEqual([3, true])

    await pay(created)
    wait(settled)
    expect(await bookingOf(created)).toMatchObject({
      display_status: 20,
      total: '68.00',
      payments: [{ channel: 30 }],
    })
    expect(await hasCoupon(5001)).toBe(false)

    await cancel(created)
    expect(await hasCoupon(5001)).toBe(true)
    // The coupon stands first in both directions because the quote lists it before the money.
    // 88.00 less its 20.00 leaves 6800 cents.
    expect(await movementsOf(created)).toEqual([
      ['coupon', 1],
      [30, 6800],
      ['coupon', -1],
      [30, -6800],
    ])
  })

  test('fails and is paid back when somebody else takes the last place first', async () => {
    const plan = await findClass(({ current_status, max_order, has_order }) => {
      return current_status === 1 && max_order - has_order === 1
    })
    // An unpaid order holds no place, so `vip` can still take the last one. The payment that comes
    // afterwards finds the class full and goes back whole.
    const created = await book(plan, wechat)
    await enterAs('vip')
    await book(plan, balance)
    await enterAs('plain')
    await pay(created)
    wait(settled)
    expect(await bookingOf(created)).toMatchObject({ display_status: 9, has_order: 0 })
    expect(await movementsOf(created)).toEqual([
      [30, 8800],
      [30, -8800],
    ])
    expect(await takenIn(plan)).toBe(plan.max_order)
  })

  test('can no longer be cancelled in the hour before the class', async () => {
    const plan = await findClass(roomy)
    const created = await book(plan, balance)
    wait(settled)
    // Counted from the start of the class itself, one minute inside the hour. The booking is
    // settled by then, so the time alone is the reason for the refusal.
    vi.setSystemTime(new Date(`${plan.start_at}`).getTime() - 59 * minute)
    await expect(cancel(created)).rejects.toMatchObject({ code: 'TOO_LATE' })
  })
})

describe('the same request twice', () => {
  test('is two orders, as on the real server', async () => {
    const plan = await findClass(roomy)
    const before = await money()
    await Promise.all([book(plan, balance), book(plan, balance)])
    wait(settled)
    expect([await money(), await takenIn(plan)]).toEqual([before - 2 * 88, plan.has_order + 2])
  })

  test('a payment that is reported twice counts once', async () => {
    const created = await book(await findClass(roomy), wechat)
    await pay(created)
    await pay(created)
    expect(await movementsOf(created)).toEqual([[30, 8800]])
  })

  test('closes an unpaid order when the member chose something else, and returns its late payment', async () => {
    const plan = await findClass(roomy)
    const left = await book(plan, wechat, coupon(5001))
    // A second order for the same class closes the first. The coupon goes to the chosen one, so
    // the late payment of the other shows only money coming and going, without a coupon movement.
    const chosen = await book(plan, balance, coupon(5001))
    await pay(left)
    wait(settled)
    expect([await statusOf(left), await statusOf(chosen)]).toEqual([-20, 20])
    expect(await movementsOf(left)).toEqual([
      [30, 6800],
      [30, -6800],
    ])
  })
})

describe('a full class', () => {
  const queue = (plan: CoursePlan, payment: OrderPayment) =>
    hallCourseApi.queueOrder(order(plan, payment), plan.hall_id)
  // Leaving the queue goes by the id of the item, which is the booking's plus 900,000: booking 12
  // has item 900012.
  const leave = async (created: CreatedOrder) => {
    const { items } = await bookingOf(created)
    await bookingApi.cancelQueue({ item_id: items[0]!.id, total: 1 }, 1)
  }
  const full = ({ current_status }: CoursePlan) => current_status === 2

  test('has waiting places, which move up when somebody leaves', async () => {
    const plan = await findClass(full)
    await expect(book(plan, fiftyCard)).rejects.toMatchObject({ code: 'CLASS_STATUS' })
    const created = await queue(plan, fiftyCard)
    expect(await statusOf(created)).toBe(10)
    wait(2 * minute)
    // The count stays at the maximum, because the place that became free passes on to the waiting
    // booking.
    expect([await statusOf(created), await takenIn(plan)]).toEqual([20, plan.max_order])
  })

  test('returns what a waiting place cost, and keeps the order of the queue', async () => {
    const plan = await findClass(full)
    const before = await money()
    const first = await queue(plan, balance)
    await enterAs('vip')
    const second = await queue(plan, balance)
    // Each position is read as the member who owns the booking, since nobody else gets to see it;
    // hence the changes between `vip` and `plain`.
    expect((await bookingOf(second)).display_tips).toContain('第2位')
    await enterAs('plain')
    expect(await money()).toBe(before - 88)
    await leave(first)
    expect([await statusOf(first), await money()]).toEqual([-10, before])
    await enterAs('vip')
    expect((await bookingOf(second)).display_tips).toContain('第1位')
  })
})

describe('the price', () => {
  const welfare = { channel: 'card', biz_id: 'welfare-shanghai', card_id: 701 } as const

  // Every row starts from 88.00 a place. The course card is counted in uses, so two places give 2
  // while the price still reads 176.00. The coupon comes off the whole order and not off each
  // place: 176 - 20 = 156. The welfare card bears 26.40 and leaves 61.60.
  test.each<[string, OrderPayment, Partial<BookingRequest>, object]>([
    ['counts card uses', fiftyCard, { amount: 2 }, { price: '176.00', actual_total: 2 }],
    ['is each place in money', balance, { amount: 2 }, { actual_total: '176.00' }],
    ['is lowered by a coupon once', wechat, { amount: 2, ...coupon(5001) }, { actual_total: '156.00' }],
    ['is nothing with a trial coupon', balance, coupon(5003), { actual_total: '0.00' }],
    ['is shared with a welfare card', welfare, { order_type: 1 }, { actual_total: '61.60' }],
  ])('%s', async (_, payment, more, expected) => {
    const plan = await findClass((one) => roomy(one) && !one.welfare_amount)
    expect(await price(plan, payment, more)).toMatchObject(expected)
  })

  // Four persons on a course card end in CARD_LIMIT and not in INVALID_AMOUNT, because the quote
  // hands card payments on before it checks its own limit of three. Amount 0 is refused before the
  // payment is looked at.
  test.each<[string, OrderPayment, Partial<BookingRequest>, string]>([
    ['more persons than the card takes', fiftyCard, { amount: 4 }, 'CARD_LIMIT'],
    ['a card on leave', { channel: 10, member_course_card_id: 3001 }, {}, 'CARD_LIMIT'],
    ['a card for other classes', { channel: 10, member_course_card_id: 3004 }, {}, 'CARD_LIMIT'],
    ["somebody else's card", { channel: 10, member_course_card_id: 3008 }, {}, 'CARD_NOT_FOUND'],
    ["somebody else's coupon", balance, coupon(5009), 'COUPON_NOT_AVAILABLE'],
    ['a used coupon', balance, coupon(5007), 'COUPON_NOT_AVAILABLE'],
    ['a coupon that only goes with the balance', wechat, coupon(5004), 'WELFARE_COUPON_LIMIT'],
    ['no person', balance, { amount: 0 }, 'INVALID_AMOUNT'],
  ])('is refused for %s', async (_, payment, more, code) => {
    const plan = await findClass(roomy)
    await expect(price(plan, payment, more)).rejects.toMatchObject({ code })
  })

  test('keeps to the classes a day that a card allows', async () => {
    const plans = (await hallCourseApi.getList({ hall_id: 1, date: studio.day(2), size: 50 })).data
    // Needs three bookable classes on one day: two use up what the card allows and the third is
    // refused. The card must also leave the list of usable ones, or the app would offer what the
    // server rejects.
    const [first, second, third] = plans.filter((plan) => plan.current_status === 1)
    await book(first!, fiftyCard)
    await book(second!, fiftyCard)
    await expect(book(third!, fiftyCard)).rejects.toMatchObject({ code: 'CARD_LIMIT' })
    const usable = await hallCourseApi.courseCard({ course_plan_id: third!.id }, 1)
    expect(usable.map(({ id }) => id)).not.toContain(fiftyCard.member_course_card_id)
  })

  test('of a welfare place comes from the card, once a day', async () => {
    const plan = await findClass((one) => roomy(one) && one.welfare_amount_left > 0)
    const ask = () =>
      hallCourseApi.memberCourseCard({ biz_id: welfare.biz_id, course_plan_id: plan.id, hall_id: 1 })
    // Type 2 is a welfare place, here paid with 20.00 from the first card. After one booking the
    // same question answers 1 with a reason.
    expect(await ask()).toMatchObject({ order_type: 2, cards: [{ consume_amount: '20.00' }, {}] })
    expect(await book(plan, welfare, { order_type: 2 })).toMatchObject({ success: true })
    expect(await ask()).toMatchObject({ order_type: 1, error: 'frequency_limited' })
  })

  test('needs a code by SMS when the card gives much', async () => {
    const plan = await findClass((one) => roomy(one) && !one.welfare_amount)
    await expect(book(plan, welfare, { order_type: 1 })).rejects.toMatchObject({ code: 'SMS_CODE_ERROR' })
    await hallCourseApi.consumeVcode({ card_id: 701 })
    const created = await book(plan, welfare, { order_type: 1, verify_code: '123456' })
    await pay(created)
    expect(await movementsOf(created)).toEqual([
      ['card', 2640],
      [30, 6160],
    ])
  })
})

describe('coming to a class', () => {
  // The tab of attended classes drops the appraised ones, so this has to be called before the
  // comment is sent.
  const attended = async () => (await bookingApi.getBookingList({ mode: 1, status: 40 })).data[0]!

  test('is signed in by the code of the studio, from an hour before on', async () => {
    const { list } = await bookingApi.toSignList(1001)
    expect(list).toMatchObject([{ can_sign: true }])
    expect((await bookingApi.toSignList(1003)).list).toEqual([])
    await bookingApi.memberSignIn(list![0]!.id, 1, 1)
    expect((await bookingApi.toSignList(1001)).list).toEqual([])
  })

  test('can be appraised once, after the class, and others read it', async () => {
    const { id, coach_id, hall_id, organization_id } = await attended()
    const say = () =>
      courseCommentApi.submitComment(
        {
          course_plan_order_id: id,
          coach_id,
          hall_id,
          org_id: organization_id,
          coach_score: 5,
          content: '很棒的一课',
          comment_tags: [50, 41],
        },
        hall_id,
      )
    await say()
    await expect(say()).rejects.toMatchObject({ code: 'ALREADY_APPRAISED' })
    expect(await courseCommentApi.getOrderComment(id, hall_id)).toMatchObject({
      coach_score: 5,
      comment_tags: ['口令清晰'],
    })
    expect(await bookingOf({ id })).toMatchObject({ comment_status: 2 })
    // Members' own comments come before the prepared ones and the latest leads, so the new one is
    // in row 0.
    expect((await hallCourseApi.getComment(coach_id, 2)).data[0]).toMatchObject({ content: '很棒的一课' })
  })
})

test('nobody reads or changes the booking of somebody else', async () => {
  const { id, hall_id, items } = (await bookingApi.getBookingList({ mode: 1, status: 20 })).data[0]!
  await enterAs('vip')
  const attempts = [
    bookingOf({ id }),
    cancel({ id }),
    bookingApi.memberSignIn(items[0]!.id, hall_id),
    bookingApi.signqr({ order_id: id }, hall_id),
    courseCommentApi.getOrderComment(id, hall_id),
  ]
  for (const attempt of attempts) await expect(attempt).rejects.toMatchObject({ code: 'BOOKING_NOT_FOUND' })
})

test('a class goes from bookable to over by the clock, also for a studio that has run for days', async () => {
  wait(3 * 24 * 60 * minute)
  const { data } = await hallCourseApi.getList({ hall_id: 1, date: studio.day(0), size: 50 })
  const states = data.map(({ start_time, current_status }) => [start_time, current_status] as const)
  // It is 8:40 again: the class of 08:00 has begun and that of 07:00 is over, and both stand at
  // the end of the list.
  expect(states.slice(-2)).toEqual([
    ['08:00', 3],
    ['07:00', -3],
  ])
  // Compared as sets: each of the three states has to occur at least once among the other classes,
  // and no further one may.
  expect(new Set(states.slice(0, -2).map(([, status]) => status))).toEqual(new Set([1, 2, -2]))
})
