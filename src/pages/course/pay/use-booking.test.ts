/*
 * Runs the checkout and the booking built on it against a test studio, and compares what the
 * member sees with what the studio's records say was booked and taken. openCheckout finds a class
 * in the timetable, and visit mounts both composables on its page. A test then usually chooses a
 * way to pay, waits for the price of that choice and taps pay. Amounts in the records are in
 * hundredths, so a price of 88.00 is recorded as 8800.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { hallCourseApi } from '@/api/HallCourseApi'
import type { CoursePlan } from '@/api/records/classes'
import { back, formatAddress, handOver, pages, phone, pressBack, push, storage } from '@/shell'
import { notices } from '@/shell/notices'
import { useAppStore } from '@/store'
import { memberRequest } from '@/ums'
import { enterAs } from '@/ums/demo'
import { inPage } from '../../../../tests/in-page'
import { loseAnswers } from '../../../../tests/lost-answers'
import { arrival, payingMember, tapInDoubt } from '../../../../tests/paying'
import { recordsOf, type BookingRecord } from '../../../../tests/records'
import { useStudio } from '../../../../tests/studio'
import { bookingRequest, needsPayGuide } from './checkout'
import { useBooking } from './use-booking'
import { useCheckout } from './use-checkout'

let studio: ReturnType<typeof useStudio>

beforeEach(async () => {
  // Only the date stands still, so that the timetable is always the same.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2030, 2, 6, 8, 40) })
  // Registered here and not at the end of a test, so that the real clock comes back after a
  // failing test too.
  onTestFinished(() => void vi.useRealTimers())
  studio = useStudio()
  await enterAs('plain')
})

/** Opens the checkout for tomorrow's first class of that status that money can pay. */
async function openCheckout(status = 1) {
  const { data } = await hallCourseApi.getList({ hall_id: 1, date: studio.day(1), size: 50 })
  // Without such a class in the timetable, visit fails on plan.id before a page is mounted.
  const plan = data.find(({ current_status, price }) => current_status === status && Number(price) > 0)!
  return visit(plan)
}

/**
 * Both composables live in one page, because useBooking works on the very object that useCheckout
 * returns. The page gets only the id and loads the class itself; the plan handed back is the
 * caller's.
 */
async function visit(plan: CoursePlan) {
  const page = await inPage(() => {
    const checkout = useCheckout()
    return { checkout, booking: useBooking(checkout) }
  }, `pages/course/pay/index?id=${plan.id}`)
  await vi.waitUntil(() => page.checkout.isReady)
  return { ...page, plan }
}

/**
 * The tick lets watchers see the new choice first. Without it the wait could end at once, on the
 * readiness of the choice before.
 */
async function chooseWechat({ checkout }: Awaited<ReturnType<typeof openCheckout>>) {
  checkout.choose({ payType: 'wechat' })
  await nextTick()
  await vi.waitUntil(() => checkout.isReady)
}

/** What the studio has booked and taken for a class, by its own records. */
const records = async ({ id }: CoursePlan) =>
  recordsOf(id, await memberRequest.get<BookingRecord[]>('demo/bookings'))

const resultPage = 'pages/course/create/index'

test('two taps and a step back while it is sent: one booking, paid once, and its result', async () => {
  const { booking, plan } = await openCheckout()
  // The spy only counts and lets the order through. It works after mounting because book looks up
  // createOrder at each tap.
  const send = vi.spyOn(hallCourseApi, 'createOrder')
  // Neither call is awaited, so the second tap falls into the sending of the first.
  const taps = [booking.pay(), booking.pay()]
  await pressBack()
  expect(pages().at(-1)?.route).toBe('pages/course/pay/index')
  await Promise.all(taps)
  await arrival(resultPage)
  expect(send).toHaveBeenCalledOnce()
  expect(await records(plan)).toEqual([[2, '10: 1']])
})

// Each row gives the way to pay, the status of the class and the records expected. Status 1 goes
// through createOrder and is recorded as 2, status 2 goes through queueOrder and is recorded as
// 10.
test.each([
  ['card', 1, [[2, '10: 1']]],
  ['card', 2, [[10, '10: 1']]],
  ['balance', 1, [[2, '20: 8800']]],
] as const)(
  'by %s, status %s, the answer is lost: more is charged only on the member’s word',
  async (payType, status, taken) => {
    const { checkout, booking, plan } = await openCheckout(status)
    checkout.choose({ payType })
    await nextTick()
    await vi.waitUntil(() => checkout.isReady)

    // The pattern covers both addresses, since the status decides which of them book uses.
    const mend = loseAnswers(studio, /course-plan-order\/(create|queue)/)
    await booking.pay()
    mend()
    // The button has to work again here. Were the page still busy or not ready, submitBooking
    // would return early, and the next tap would prove nothing about a second charge.
    expect([booking.isPayment, checkout.isReady]).toEqual([false, true])
    await tapInDoubt(booking.pay)
    expect(await records(plan)).toEqual(taken)
  },
)

test('a place in a queue that was paid, though WeChat reported a failure, is not paid again unasked', async () => {
  const first = await openCheckout(2)
  await chooseWechat(first)
  payingMember('unconfirmed')
  await first.booking.pay()

  // A new visit has an empty result address, so nothing in the page itself stops a second order.
  // The same class id does give useCharge the same wish as before.
  const { booking, plan } = await visit(first.plan)
  await tapInDoubt(booking.pay)
  expect(await records(plan)).toEqual([[10, '30: 8800']])
})

test('taps between the payment and its result pay nothing more', async () => {
  const page = await openCheckout()
  await chooseWechat(page)
  const paid = payingMember()
  await page.booking.pay()
  // The result address is set by now, so both taps only open the result again and never reach
  // book.
  await Promise.all([page.booking.pay(), page.booking.pay()])
  expect((await arrival(resultPage))!.query).not.toHaveProperty('unpaid')
  expect(paid).toEqual([88])
  expect(await records(page.plan)).toEqual([[2, '30: 8800']])
})

// A class that can be booked leads to the result page either way, with unpaid=1 if the member
// cancels. A waiting place that isn't paid leads to the order list instead.
test.each([
  [1, true, '/pages/course/create/index'],
  [1, false, '&unpaid=1'],
  [2, true, '/pages/course/queue/index'],
  [2, false, '/pages/order/list/index?index=0&mode=1'],
])('status %s, the member pays: %s', async (status, pays, address) => {
  const page = await openCheckout(status)
  await chooseWechat(page)
  payingMember(pays ? 'pays' : 'cancels')
  await page.booking.pay()
  // The pages reached differ from row to row, so the test waits for leaving the checkout and not
  // for one certain arrival.
  await vi.waitUntil(() => pages().at(-1)?.route !== 'pages/course/pay/index')
  const { route, query } = pages().at(-1)!
  expect(formatAddress({ route, query })).toContain(address)
  const settled = status === 2 ? 10 : 2
  expect(await records(page.plan)).toEqual([pays ? [settled, '30: 8800'] : [3]])
  // Only the unpaid waiting place needs a toast, as it has no result page to tell the member.
  expect(notices.toast?.text).toBe(status === 2 && !pays ? '支付失败' : undefined)
})

test('places that take more from a welfare card together than one would are proven by a code', async () => {
  await enterAs('vip')
  const days = [1, 2, 3, 4, 5, 6, 7].map((offset) => studio.day(offset))
  const lists = await Promise.all(days.map((date) => hallCourseApi.getList({ hall_id: 1, date, size: 50 })))
  const plans = lists.flatMap(({ data }) => data)
  // More than three places must be free, because the checkout cuts the amount down to its place
  // limit.
  const dear = plans.find(
    ({ price, max_order, has_order }) => price === '128.50' && max_order - has_order > 3,
  )
  const { checkout, booking, plan } = await visit(dear!)
  payingMember()

  checkout.choose({ payType: 'wechat', isPaywelfare: true, amount: 3 })
  await nextTick()
  await vi.waitUntil(() => checkout.isReady)
  await booking.pay()
  // This tap has sent nothing yet: pay only opens the question for the code. The order goes out
  // with submitBooking, as another pay would just ask again.
  expect(booking.isAskingCode).toBe(true)
  await booking.code.ask()
  booking.code.typed = '123456'
  await booking.submitBooking()
  await arrival(resultPage)
  // Three places at 128.50 cost 385.50, of which the welfare card gives 115.65 and WeChat the
  // other 269.85.
  expect(await records(plan)).toEqual([[2, 'card: 11565', '30: 26985']])
})

test('what was used up elsewhere is gone after the refusal, and the price is the one without it', async () => {
  const { checkout, booking, plan } = await openCheckout()
  checkout.choose({ payType: 'balance', couponId: 5001 })
  await vi.waitUntil(() => checkout.isReady && checkout.quote.price?.actual_total === '68.00')

  const { data } = await hallCourseApi.getList({ hall_id: 1, date: studio.day(2), size: 50 })
  const other = data.find(({ current_status, price }) => current_status === 1 && Number(price) > 0)!
  // The state still holds coupon 5001, so this order for a class on another day uses it up behind
  // the checkout's back.
  const body = bookingRequest({ ...checkout.state!, plan: other }, {})
  await hallCourseApi.createOrder(body, 1)

  // submitBooking starts renew without awaiting it and passes the refusal on, so the page is still
  // reloading when the rejection arrives.
  await expect(booking.pay()).rejects.toMatchObject({ code: 'COUPON_NOT_AVAILABLE' })
  expect(checkout.isReady).toBe(false)
  // A hurried second tap lands here, not on the new price.
  await vi.waitUntil(() => notices.dialogs[0]?.content.includes('价格有变动'))
  expect(checkout.state?.coupon).toBeUndefined()
  expect(checkout.quote.price).toMatchObject({ actual_total: '88.00' })
  expect(await records(plan)).toEqual([])
})

test('an empty answer names no price, and books nothing', async () => {
  const { checkout, booking, plan } = await openCheckout()
  // Replaced only after the opening, which needs a real price to become ready.
  vi.spyOn(hallCourseApi, 'calculate').mockResolvedValue({ data: null } as never)
  checkout.choose({ payType: 'balance' })
  await nextTick()
  await vi.waitUntil(() => checkout.quote.failed)
  await booking.pay()
  expect(await records(plan)).toEqual([])
})

test('a choice outlives a look at another page, and a coupon is taken over once', async () => {
  storage.set('course_mode', '1')
  const { checkout } = await openCheckout()
  // Both are stored after the opening, because useCheckout removes them while it is set up.
  storage.set('active', 5001)
  storage.set('remark', '左膝有旧伤')
  await handOver(async () => storage.set('course_mode', '2'))
  await vi.waitUntil(() => checkout.state?.coupon && checkout.isReady)
  expect(checkout.state).toMatchObject({ payType: 'balance', coupon: { name: '团课立减券' } })
  expect(checkout.quote.price).toMatchObject({ actual_total: '68.00' })
  // The result leads to the list that the class is from.
  expect(storage.get('course_mode')).toBe('1')

  checkout.choose({ payType: 'wechat' })
  // Nothing is handed back this time. The coupon was removed from the storage when it was taken,
  // so this return must not switch the payment to the balance again.
  await handOver(async () => {})
  await vi.waitUntil(() => checkout.isReady)
  expect(checkout).toMatchObject({ remark: '左膝有旧伤', state: { payType: 'wechat', coupon: {} } })
})

test('when the session ends as the checkout opens, all that pays is there after the login', async () => {
  const { plan, checkout: before } = await openCheckout()
  await memberRequest.post('ums/user/logout')
  // Not awaited yet: the checkout can't become ready before the login below, and awaiting it here
  // would block the test.
  const opening = visit(plan)
  await vi.waitUntil(() => !useAppStore().isLogin)
  await push('/pages/users/login/index')
  await enterAs('plain')
  await back()
  const { checkout } = await opening
  expect(checkout.state).toEqual(before.state)
})

test('a coupon that was redeemed elsewhere counts; one that is gone leaves WeChat, not the balance', async () => {
  const { checkout, plan } = await openCheckout()
  const redeem_code = 'LUMORA20'
  const { organization_id } = await hallCourseApi.searchRedeem({ redeem_code })
  await hallCourseApi.redeem({ type: 1, redeem_code }, organization_id)
  const held = await hallCourseApi.coupon({ use_limit: 1 }, plan.hall_id)
  // The coupon just redeemed is taken to have the highest id. That also makes the next id one that
  // the member doesn't hold.
  const redeemed = Math.max(...held.map(({ member_coupon_id }) => member_coupon_id))

  storage.set('active', redeemed)
  await handOver(async () => {})
  await vi.waitUntil(() => checkout.state?.coupon && checkout.isReady)
  expect(checkout.state).toMatchObject({ payType: 'balance', coupon: { member_coupon_id: redeemed } })

  storage.set('active', redeemed + 1)
  await handOver(async () => {})
  // takeCoupon chooses the balance first and turns to WeChat only when the coupons, asked again,
  // still lack this one.
  await vi.waitUntil(() => checkout.state?.payType === 'wechat')
  expect(checkout.state?.coupon).toBeUndefined()
})

test('a coupon that WeChat refuses is dropped, and the price asked again without it', async () => {
  const { checkout } = await openCheckout()
  checkout.choose({ payType: 'wechat', couponId: 5004 })
  // Dropping the coupon changes the question, which brings a new price. Waiting for readiness
  // alone could end before the refusal.
  await vi.waitUntil(() => checkout.isReady && !checkout.state?.coupon)
  expect(checkout.quote.price).toMatchObject({ actual_total: '88.00' })
})

test('an iPhone member who has never paid anything in is shown how to', async () => {
  phone.os = 'ios'
  onTestFinished(() => void (phone.os = 'android'))
  // Mocked before the opening, which asks for the account. The checkout counts an answered null as
  // a balance of 0, unlike an account not answered yet.
  vi.spyOn(hallCourseApi, 'accountDetail').mockResolvedValue({ balance: null })
  const { checkout } = await openCheckout()
  checkout.choose({ payType: 'wechat', couponId: 5001 })
  await vi.waitUntil(() => checkout.isReady)
  expect(needsPayGuide(checkout.state!, checkout.quote.price)).toBe(true)
})
