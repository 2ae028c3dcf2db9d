/*
 * Plays whole stories of a member on the booking page: a booking that settles, a sign-in whose
 * answer is lost, a code that the coach scans, and bookings that can't be loaded. Requests go to a
 * simulated line, and Date and timeouts are faked, so time moves only when a test moves it. `open`
 * and `book` prepare a page and a booking, and `pass` lets seconds go by. The tests share the
 * simulated logins, so one that switches to the coach must switch back before the member's page
 * asks again.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import { bookingApi } from '@/api/BookingApi'
import type { BookingOrder } from '@/api/records/bookings'
import { hallCourseApi } from '@/api/HallCourseApi'
import { back, pages, push, usePage } from '@/shell'
import { replaceTransport } from '@/shell/http'
import { notices } from '@/shell/notices'
import { memberRequest } from '@/ums'
import { enterAs } from '@/ums/demo'
import { inPage } from '../../../tests/in-page'
import { refusal, useLine } from '../../../tests/line'
import { closeWhenScanned } from './coach-scan'
import { useBookingDetail } from './detail/use-booking-detail'
import { useActions } from './use-actions'

let line: ReturnType<typeof useLine>
beforeEach(async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'], now: new Date(2030, 2, 6, 9, 40) })
  line = useLine()
  await enterAs('plain')
  return () => vi.useRealTimers()
})

/**
 * One page of at most 50; the tests pick their bookings from it.
 */
const bookings = async () => (await bookingApi.getBookingList({ mode: '', size: 50 })).data

async function open({ id, hall_id }: Pick<BookingOrder, 'id' | 'hall_id'>) {
  const page = await inPage(() => {
    const detail = useBookingDetail(usePage().query)
    return { detail, verbs: useActions(() => detail.booking.value!, detail.reload) }
  }, `pages/order/detail/index?id=${id}&hall_id=${hall_id}`)
  await vi.waitUntil(() => !page.detail.booking.busy)
  return page
}

/** Lets time go by, and each question that is asked meanwhile get its answer. */
async function pass(seconds: number, isBusy: () => boolean) {
  // Goes second by second instead of in one jump: a timer that is set only after an answer gets
  // its turn in the next round.
  while (seconds--) {
    vi.advanceTimersByTime(1000)
    await nextTick()
    await vi.waitUntil(() => !isBusy())
  }
}

/** Books the first class of tomorrow that fits, with the card for its studio. */
async function book(hall_id: number, cardId: number, date: string, fits: (room: string) => boolean) {
  const { data } = await hallCourseApi.getList({ hall_id, date, size: 50 })
  // Status 1 is required as well as a fitting room. If no class fits, reading plan.id throws and
  // the test fails there.
  const plan = data.find(
    ({ classroom_name, current_status }) => current_status === 1 && fits(classroom_name!),
  )!
  const { id } = await hallCourseApi.createOrder(
    {
      course_plan_id: plan.id,
      hall_id,
      org_id: plan.organization_id,
      amount: 1,
      payment: { channel: 10, member_course_card_id: cardId },
      from: 'app',
      extra: { app_id: '' },
    },
    hall_id,
  )
  return { id, hall_id, plan }
}

test('a booking that is being settled ends on its final state by itself', async () => {
  const { detail } = await open(await book(1, 3002, '2030-03-07', () => true))
  expect(detail.booking.value?.display_status_name).toBe('确认中')
  // The test itself asks for no reload in these six seconds; the new state has to arrive
  // unprompted.
  await pass(6, () => detail.booking.busy)
  expect(detail.booking.value?.display_status_name).toBe('已预约')
})

test('a sign-in whose answer is lost is found out, not sent again', async () => {
  const online = (await bookings()).find(
    ({ hall_id, display_status }) => hall_id === 4 && display_status === 20,
  )!
  const { detail, verbs } = await open(online)
  const restore = replaceTransport(async (url, init) => {
    // The request is passed on before the error is thrown, so the sign-in does take place and only
    // its answer is missing. Throwing before the send would test a request that never arrived.
    const answer = await line.send(url, init)
    if (url.includes('/sign-in')) throw new TypeError('Failed to fetch')
    return answer
  })
  await expect(verbs.run('sign')).rejects.toThrow()
  // `enter` is expected with no further tap, so the new state was found while the failure was
  // handled.
  restore()
  expect(detail.actions).toEqual(['enter'])
})

test('the code closes once the coach has scanned it', async () => {
  // A class without a room matters here: held in person, it is the kind that lets the member show
  // a code.
  const { id, hall_id, plan } = await book(3, 3005, '2030-03-07', (room) => !room)
  // Moves the clock to ten minutes before the class.
  vi.setSystemTime(new Date(`${plan.date} ${plan.start_time}`).getTime() - 10 * 60_000)
  await enterAs('plain')
  const { detail, verbs } = await open({ id, hall_id })
  await verbs.run('sign')
  expect(verbs.isShowingCode).toBe(true)

  const show = ref(true)
  // Counts every request for a booking's detail, including those made by `open`.
  const asked = () => line.calls.filter(({ path }) => path.endsWith('course-plan-orders/detail')).length
  await inPage(() => closeWhenScanned(show, detail.booking.value!))
  // Nothing has been scanned yet, so the code must still show after three seconds while the
  // questions go on.
  await pass(3, () => false)
  expect([show.value, asked() > 2]).toEqual([true, true])

  await enterAs('coach')
  // What follows the '=' in the code's text is the id that the coach's scan sends.
  await memberRequest.post('hallcore/course/member/qrcode-sign-in', { qrcode_id: verbs.code.split('=')[1] })
  // Back to the member before time moves on, because the next question about the booking is asked
  // with the current login.
  await enterAs('plain')
  vi.advanceTimersByTime(3000)
  await vi.waitUntil(() => !show.value)
  expect(notices.toast?.text).toBe('签到成功')
})

// Two failures with different ends: booking 1 is refused with 500 and its page should stay, while
// the page of booking 2, opened on top, should go. Two pages remain, the first one opened and that
// of booking 1.
test('a booking that the studio does not know leads back; after mere trouble the page stays', async () => {
  const [booking] = await bookings()
  await open(booking!)
  line.trouble = ({ query }) => (query.startsWith('id=1&') ? refusal(500) : undefined)
  await push('pages/order/detail/index', { id: 1, hall_id: 1 })
  await push('pages/order/detail/index', { id: 2, hall_id: 1 })
  await vi.waitUntil(() => pages().length === 2)
  expect(pages().at(-1)?.query.id).toBe('1')

  // The member was faster than the answer.
  await push('pages/order/detail/index', { id: 3, hall_id: 1 })
  await back()
  await vi.waitUntil(() => line.calls.some(({ query }) => query.startsWith('id=3&')))
  await vi.advanceTimersByTimeAsync(100)
  // Still two: the member has already gone back, and the late answer for booking 3 must not close
  // another page.
  expect(pages()).toHaveLength(2)
})
