/*
 * Runs the coach's workbench through the app's own API clients against a fresh studio, with the
 * clock held at a set time. Each test plays both sides by switching who is logged in, and moves
 * the clock by hand to reach lapses, sign-in hours, settlement and account review. `book` and
 * `asMemberSees` leave the member logged in, so a test must enter as the coach again before its
 * next workbench call.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { bookingApi } from '@/api/BookingApi'
import { coachApi } from '@/api/CoachApi'
import { hallCourseApi } from '@/api/HallCourseApi'
import type { CreatedOrder } from '@/api/records/orders'
import { memberRequest } from '@/ums'
import { enterAs } from '@/ums/demo'
import { useStudio } from '../../../tests/studio'
import { reviewTime } from './bank-accounts'

const hour = 3600_000
const date = '2030-03-12'

beforeEach(async () => {
  // Only `Date` is faked, so promises and real timers still run. Months count from 0: this is 6
  // March 2030, 08:40, six days before the class date.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2030, 2, 6, 8, 40) })
  onTestFinished(() => void vi.useRealTimers())
  useStudio()
  await enterAs('coach')
})

/**
 * Moves the date only; no timer is fired by it.
 */
const wait = (ms: number) => vi.setSystemTime(Date.now() + ms)

/** An online class with the demo's coach, paid from the balance. */
async function book(start_time: string) {
  await enterAs('vip')
  const order = { course_id: 1, coach_id: 1, class_mode: 1, date, start_time, payment: { channel: 20 } }
  return memberRequest.post<CreatedOrder>('hallcore/course/member/course-plan-order/create?hall_id=4', order)
}

/**
 * Gives the status, the balance as a number, and the tip, as the member sees them.
 */
async function asMemberSees({ id }: Pick<CreatedOrder, 'id'>) {
  await enterAs('vip')
  const { display_status, display_tips } = await bookingApi.getBookingDetail({ id, hall_id: 4 })
  return [display_status, Number((await hallCourseApi.accountDetail(1)).balance), display_tips]
}

test('a refused order is paid back, tells why, and frees its time', async () => {
  const order = await book('10:00')
  // The class costs 300: the balance falls from 2560.5 to 2260.5, and the refusal below brings it
  // back.
  expect((await asMemberSees(order)).slice(0, 2)).toEqual([5, 2260.5])
  // 10:30 falls within the class that was booked for 10:00.
  await expect(book('10:30')).rejects.toMatchObject({ code: 'TIME_TAKEN' })

  await enterAs('coach')
  await coachApi.orderCancel({ id: order.id, remark: '要出差' }, 1)
  // A refusal is final: the order can't be accepted afterwards.
  await expect(coachApi.orderCheck({ id: order.id }, 1)).rejects.toMatchObject({ code: 'NOT_WAITING' })
  expect(await asMemberSees(order)).toEqual([-20, 2560.5, expect.stringContaining('要出差')])
  // The same time that was taken above can now be booked, which shows that the refusal freed it.
  await book('10:30')
})

test('an order that the coach leaves unanswered lapses before its class', async () => {
  const order = await book('10:00')
  // 89 minutes before the class, with no answer from the coach.
  vi.setSystemTime(new Date(2030, 2, 12, 8, 31))
  expect((await asMemberSees(order)).slice(0, 2)).toEqual([-20, 2560.5])
})

test('members pay the price that the coach has set, and can’t book into a rest', async () => {
  await coachApi.updateprice({ course_id: 1, price: '500' }, 1)
  await coachApi.setresttime({ coach_id: '', date, times: [{ start_time: '12:00', end_time: '14:00' }] }, 1)
  // A class from 11:00 may end just as the rest begins; five minutes later it would run into it.
  await expect(book('11:05')).rejects.toMatchObject({ code: 'TIME_TAKEN' })
  // 2560.5 less the new price of 500.
  expect((await asMemberSees(await book('11:00')))[1]).toBe(2060.5)
})

test('each organisation has its own classes and orders, and other members have none', async () => {
  const classesIn = async (org: number) =>
    (await coachApi.getCourseList({ date, coach_id: 1, page: 1 }, org)).data
  const [inShanghai] = await classesIn(1)
  const { id } = (await coachApi.getOrderList({ coach_id: 1, status: 2 }, 1)).data[0]!
  // Comparing sets also fails on an empty list, so this proves that the second organisation has
  // classes, all in hall 3.
  expect(new Set((await classesIn(2)).map(({ hall_id }) => hall_id))).toEqual(new Set([3]))
  await expect(coachApi.singIn({ id: inShanghai!.id }, 2)).rejects.toMatchObject({ code: 'CLASS_NOT_FOUND' })
  await expect(coachApi.orderCheck({ id }, 2)).rejects.toMatchObject({ code: 'ORDER_NOT_FOUND' })
  await enterAs('plain')
  await expect(coachApi.orderCheck({ id }, 1)).rejects.toMatchObject({ code: 'NOT_A_COACH' })
})

test('a member’s code signs nobody in from another organisation’s workbench', async () => {
  const { id } = await book('10:00')
  const { url } = await memberRequest.post<{ url: string }>(
    'hall/member/member/course-plan-orders/sign-in-qrcode?hall_id=4',
    { order_id: id },
  )
  // The scanned code is what follows the equals sign in the link.
  const code = url.split('=')[1]!
  vi.setSystemTime(new Date(2030, 2, 12, 8, 0))
  await enterAs('coach')
  await coachApi.orderCheck({ id }, 1)
  // From 08:00 to 09:30, half an hour before the class.
  wait(1.5 * hour)
  await enterAs('coach')
  // The wrong organisation is tried first; that the same code works right after shows that the
  // refusal didn't use it up.
  await expect(coachApi.qrcodeId(code, 2)).rejects.toMatchObject({ code: 'OTHER_ORG' })
  await coachApi.qrcodeId(code, 1)
  expect((await asMemberSees({ id }))[0]).toBe(40)
})

test('a studio’s code offers the day’s classes: to sign in, and then to sign out', async () => {
  const offered = () => coachApi.signList({ qrcode_id: '1001' }, 1)
  const last = (await offered()).at(-1)!
  await coachApi.singIn({ id: last.id }, 1)
  // Once signed in, the class is still offered, now for signing out.
  expect(await offered()).toContainEqual(
    expect.objectContaining({ id: last.id, sign_type: 2, can_sign: true }),
  )
  await coachApi.singOut({ id: last.id }, 1)
  expect((await offered()).map(({ id }) => id)).not.toContain(last.id)

  const { data } = await coachApi.getCourseList({ date, coach_id: 1, page: 1 }, 1)
  // This class is six days ahead, so its sign-in hours haven't begun.
  await expect(coachApi.singIn({ id: data[0]!.id }, 1)).rejects.toMatchObject({ code: 'NOT_NOW' })
})

test('a fee is settled some days after its class, and can be taken out to an account that has passed review', async () => {
  const before = await coachApi.coursefee(1)
  wait(48 * hour)
  await enterAs('coach')
  const after = await coachApi.coursefee(1)
  // All that was unsettled has moved into the balance, and nothing was lost or added on the way.
  expect(Number(after.balance)).toBe(Number(before.balance) + Number(before.unsettled_course_fee))

  await coachApi.savebank({ type: '2', name: '以宁工作室', card_no: '6'.repeat(16), bank: '某行' }, 1)
  const withdraw = (price: number) => coachApi.withdraw({ account_id: 2, price }, 1)
  // The account has just been saved, so it can't receive money until the review time has passed.
  await expect(withdraw(1)).rejects.toMatchObject({ code: 'NO_SETTLEMENT_ACCOUNT' })
  wait(reviewTime)
  await expect(withdraw(0)).rejects.toMatchObject({ code: 'INVALID_AMOUNT' })
  // The balance holds more than may be taken out, so asking for all of it fails while
  // `withdrawable_price` goes through.
  await expect(withdraw(Number(after.balance))).rejects.toMatchObject({ code: 'BALANCE_NOT_ENOUGH' })
  await withdraw(Number(after.withdrawable_price))
  expect(await coachApi.coursefee(1)).toMatchObject({ withdrawable_price: '0.00' })
})
