/*
 * Takes the reservation of a private class from opening the page to the result, against the test
 * studio. The tests choose time, length, place and way to pay through `useReservation`, tap to
 * pay, and then compare the page, the notices and what the studio has taken. Prices and slots load
 * in the background, so a test waits with `priced` before it pays or reads a sum that has just
 * changed. Lost answers, a cancelled payment and an iPhone are set up by the tests that need them.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { bookingApi } from '@/api/BookingApi'
import { privateCourseApi } from '@/api/PrivateCourseApi'
import type { UsableCard } from '@/api/records/classes'
import { place } from '@/platform/place/place'
import { payment } from '@/platform/payment'
import { ServiceError } from '@/platform/service'
import { wechat } from '@/platform/wechat'
import { back, handOver, pages, phone, push } from '@/shell'
import { notices } from '@/shell/notices'
import { memberRequest } from '@/ums'
import { enterAs } from '@/ums/demo'
import { inPage } from '../../../../../tests/in-page'
import { loseAnswers } from '../../../../../tests/lost-answers'
import { arrival, payingMember, tapInDoubt } from '../../../../../tests/paying'
import type { BookingRecord } from '../../../../../tests/records'
import { useStudio } from '../../../../../tests/studio'
import { welfareSums } from '../../paying/checkout'
import { useReservation, type Reservation } from './use-reservation'

const resultPage = 'pages/privatecourse/cooperate/result'
let studio: ReturnType<typeof useStudio>
/**
 * Lets the position arrive. Until a test calls it, the page goes without one.
 */
let locate: () => void

beforeEach(async () => {
  studio = useStudio()
  // Set before each test, because two of them switch to an iPhone.
  phone.os = 'android'
  vi.spyOn(place, 'position').mockReturnValue(
    new Promise((resolve) => (locate = () => resolve({ longitude: 121.45, latitude: 31.23 }))),
  )
  await enterAs('vip')
})

/**
 * The tick lets the watchers start their questions first; without it, the price from before a
 * change could pass for the new one. Then the price, the welfare state and the day's slots must
 * all be there.
 */
async function priced({ checkout, time }: Reservation) {
  await nextTick()
  await vi.waitUntil(() => checkout.quote.price && checkout.state?.welfare && !time.day.busy)
}

const addressFor = (classMode: number, courseId = 1) =>
  `pages/privatecourse/cooperate/reserve?course_id=${courseId}&coach_id=1&hall_id=4&classMode=${classMode}`

async function open(classMode: number, courseId?: number) {
  const page = await inPage(useReservation, addressFor(classMode, courseId))
  await priced(page)
  return page
}

const start = (time = '10:00') => `${studio.day(6)} ${time}`

/** What the studio has taken for the member's private classes. */
async function taken() {
  const bookings = await memberRequest.get<BookingRecord[]>('demo/bookings')
  return bookings
    .filter(({ course_plan_id }) => course_plan_id < 900_000)
    .flatMap(({ movements }) => movements)
}

test('what is missing is asked for in turn, and a long class in a venue costs what the server says', async () => {
  const page = await open(3)
  const paid = payingMember()
  await page.order.payCourse()
  expect(notices.toast?.text).toBe('请选择上课时间')
  page.time.start = start()
  // Choosing a length clears the start, as the free times depend on it. That is why the start is
  // set a second time below.
  await page.time.chooseDuration(1.5)
  expect(page.time.start).toBe('')
  page.time.start = start()
  await page.order.payCourse()
  expect(notices.toast?.text).toBe('请选择上课教室')

  expect(page.venues.value?.map(({ key }) => key)).toEqual(['jingan', 'riverside'])
  page.venueKey.value = 'riverside'
  // The venue may change the price, so the new quote is waited for.
  await priced(page)
  // Two taps at once must lead to a single payment, which the one entry in `paid` shows.
  await Promise.all([page.order.payCourse(), page.order.payCourse()])
  await arrival(resultPage)
  expect(paid).toEqual([510])
})

test('the way to pay and the address outlive a late position and a new address', async () => {
  const online = await open(1)
  // Chosen by hand, so that the cards asked for again below have a choice to overwrite.
  online.checkout.choose({ payType: 'wechat' })
  const askCards = vi.spyOn(privateCourseApi, 'courseCard')
  locate()
  // Waits until the cards have been asked for and answered; checked any sooner, the way to pay
  // would prove nothing.
  await vi.waitUntil(() => askCards.mock.calls.length && !online.checkout.cards.busy)
  expect(online.checkout.state?.payType).toBe('wechat')

  const visit = await open(2)
  visit.addressId.value = visit.addresses.value![0]!.id
  await push('/pages/privatecourse/cooperate/addAddress')
  await privateCourseApi.addressadd({ name: '新', mobile: '1', full_address: '别处' })
  await back()
  // The third address shows that the list was loaded again after coming back, and the chosen one
  // must still be selected.
  await vi.waitUntil(() => visit.addresses.value?.length === 3)
  expect(visit.address.value?.address).toBe('听澜花园21号')
})

test('a card bought on the way pays, and the class is listed as booked while it waits for its coach', async () => {
  // Only the first question finds no card, so the page begins with WeChat. After the purchase the
  // studio answers for itself, and the new card takes over.
  vi.spyOn(privateCourseApi, 'courseCard').mockResolvedValueOnce([])
  const page = await open(1)
  expect(page.checkout.state?.payType).toBe('wechat')
  await page.checkout.buyCard()
  await back()
  await vi.waitUntil(() => page.checkout.state?.payType === 'card')
  page.time.start = start()
  await priced(page)
  await page.order.payCourse()
  await arrival(resultPage)

  const booked = await bookingApi.getBookingList({ mode: '', status: 20, hall_id: '4,1', page: 1, size: 10 })
  expect(booked.data.map(({ display_status_name }) => display_status_name)).toContain('待确认')
})

test('the card that pays for a long class stays when the class is of the usual length again', async () => {
  // Card 1 is of type 2 and card 2 of type 1, in that order.
  const cards = [2, 1].map((type, index) => ({ id: index + 1, type, name: '', card_no: '' }) as UsableCard)
  vi.spyOn(privateCourseApi, 'courseCard').mockResolvedValue(cards)
  const { checkout, time } = await inPage(useReservation, addressFor(1))
  await vi.waitUntil(() => time.rate && checkout.state)
  const active = [checkout.state?.card?.id]
  for (const rate of [2, 1]) {
    await time.chooseDuration(rate)
    active.push(checkout.state?.card?.id)
  }
  // Card 1 is chosen at first. At twice the length card 2 takes its place, and it stays when the
  // rate returns to 1, although card 1 was the choice at the beginning.
  expect(active).toEqual([1, 2, 2])
})

test('a course that comes without its coach can be reserved all the same', async () => {
  // Kept so that the changed answer can be built from the real one.
  const ask = privateCourseApi.courseDetail
  vi.spyOn(privateCourseApi, 'courseDetail').mockImplementationOnce(async (query) => ({
    ...(await ask(query)),
    coach_info: null,
  }))
  const { checkout } = await inPage(useReservation, addressFor(1))
  await vi.waitUntil(() => checkout.canPay)
})

test('after a lost answer another time is charged only on the member’s word', async () => {
  const { time, order } = await open(1)
  time.start = start()
  // The studio's answers to the creation of an order are lost until `mend` is called, so the page
  // can't tell whether the first order went through.
  const mend = loseAnswers(studio, /order\/create/)
  await order.payCourse()
  mend()
  time.start = start('15:00')
  // Without `sendsAgain` nothing more is sent: the studio still has the one charge of the first
  // order.
  await tapInDoubt(order.payCourse)
  expect(await taken()).toEqual([{ channel: 10, amount: 1 }])
  await tapInDoubt(order.payCourse, { sendsAgain: true })
  await arrival(resultPage)
  // Once the member agrees, the class at 15:00 is charged as well, which makes two.
  expect(await taken()).toHaveLength(2)
})

test('a payment that was given up leads to the result when the page shows again, and holds no time', async () => {
  const page = await open(1)
  // The member gives up in WeChat, which reaches the page as a `cancel` error.
  vi.spyOn(payment, 'wechat').mockRejectedValue(new ServiceError('cancel', '支付已取消'))
  page.time.start = start()
  page.checkout.choose({ payType: 'wechat' })
  await priced(page)
  // Not awaited: the test first looks for the notice while the reservation page is still on top.
  void page.order.payCourse()
  await vi.waitUntil(() => notices.toast)
  expect(pages().at(-1)?.route).toBe('pages/privatecourse/cooperate/reserve')
  // Hands over to nothing and comes back, which makes the page show again; only then does the
  // result open.
  await handOver(async () => {})
  await arrival(resultPage)
  expect([notices.toast?.text, await taken()]).toEqual(['支付失败', []])
})

test('a welfare card is charged what the page says for the length, and asks for a code by that', async () => {
  const page = await open(1)
  const { checkout, order, time } = page
  checkout.choose({ payType: 'wechat', isPaywelfare: true })
  payingMember()
  const said: unknown[] = []
  for (const rate of [2, 1]) {
    await time.chooseDuration(rate)
    // Set in each round, since `chooseDuration` has just cleared it.
    time.start = start()
    await priced(page)
    said.push(welfareSums(checkout.state!, checkout.quote.price).taken)
    await order.payCourse()
    said.push(order.isAskingCode)
    // Closes the question for the code, so that the next round starts without it. The first round
    // stops there and takes nothing.
    order.isAskingCode = false
  }
  await arrival(resultPage)
  // Twice the length takes 180.00 from the card and asks for a code; the usual length takes 90.00
  // and doesn't.
  expect(said).toEqual(['180.00', true, '90.00', false])
  // Amounts are in cents: 9000 from the card and 21000 for the rest make up the price of 300.00.
  expect(await taken()).toEqual([
    { channel: 'card', amount: 9000 },
    { channel: 30, amount: 21000 },
  ])
})

test('an iPhone names the price of Apple only while Apple is to be paid, and none is no price', async () => {
  phone.os = 'ios'
  const page = await open(1)
  // Apple's price is the total as long as Apple is paid. With the welfare card it is gone, and the
  // course counts with its ordinary 300.00.
  expect([page.checkout.applePrice, page.checkout.quote.total]).toEqual(['330.00', '330.00'])
  page.checkout.choose({ isPaywelfare: true })
  await priced(page)
  expect([page.checkout.applePrice, page.checkout.detail.value?.course_info.price]).toEqual([
    undefined,
    '300.00',
  ])

  // Taken before the spy goes in: called through the spied method, the implementation would call
  // itself without end.
  const ask = privateCourseApi.courseDetail
  vi.spyOn(privateCourseApi, 'courseDetail').mockImplementation(async (query) => {
    const detail = await ask(query)
    return { ...detail, course_info: { ...detail.course_info, apple_price: '0.00' } }
  })
  const { checkout } = await open(1)
  // An Apple price of `0.00` counts as none, so the ordinary price is due and the course can still
  // be paid for.
  expect([checkout.canPay, checkout.quote.total]).toEqual([true, '300.00'])
})

test('on an iPhone a welfare card for an online class goes on in the mini program', async () => {
  phone.os = 'ios'
  vi.spyOn(wechat, 'available').mockResolvedValue(true)
  const launch = vi.spyOn(wechat, 'launchMiniProgram').mockResolvedValue()
  const page = await open(1)
  page.time.start = start()
  page.checkout.choose({ isPaywelfare: true })
  await priced(page)
  await page.order.payCourse()
  // The path carries the course, hall, coach and mode, so the mini program can open the same
  // reservation.
  expect(launch.mock.calls[0]?.[0].path).toBe(
    '/pages/privatecourse/cooperate/reserve?course_id=1&hall_id=4&coach_id=1&classMode=1',
  )
  // Handing over ends the attempt here, and the page must not stay blocked.
  expect(page.order.busy).toBe(false)
})
