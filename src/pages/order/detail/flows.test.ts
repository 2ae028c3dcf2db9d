/*
 * Runs the booking page's loading and its actions together against a simulated line, mainly where
 * answers get lost or come late. Each test starts as the same member at a fixed time. `open`
 * builds the page and waits for its first answer, and the tests then tap actions and look at what
 * is offered.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { bookingApi } from '@/api/BookingApi'
import type { BookingOrder } from '@/api/records/bookings'
import { back, pages, push, usePage } from '@/shell'
import { notices } from '@/shell/notices'
import { enterAs } from '@/ums/demo'
import { inPage } from '../../../../tests/in-page'
import { refusal, useLine } from '../../../../tests/line'
import { loseAnswers } from '../../../../tests/lost-answers'
import { useBookingDetail } from './use-booking-detail'
import { useActions } from './use-actions'

let line: ReturnType<typeof useLine>
beforeEach(async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'], now: new Date(2030, 2, 6, 9, 40) })
  line = useLine()
  await enterAs('vip')
  return () => vi.useRealTimers()
})

const bookings = async () => (await bookingApi.getBookingList({ mode: '', size: 50 })).data

/**
 * The actions read the booking through a getter, so after a reload they work on the new one. Until
 * the first answer there is no booking and no action, hence the wait.
 */
async function open({ id, hall_id }: Pick<BookingOrder, 'id' | 'hall_id'>) {
  const page = await inPage(() => {
    const detail = useBookingDetail(usePage().query)
    return { detail, verbs: useActions(() => detail.booking.value!, detail) }
  }, `pages/order/detail/index?id=${id}&hall_id=${hall_id}`)
  await vi.waitUntil(() => !page.detail.booking.busy)
  return page
}

const openOnlineClass = async () =>
  open((await bookings()).find(({ hall_id, display_status }) => hall_id === 4 && display_status === 20)!)

// The error still reaches the caller, but the booking has been looked at before that: its status
// is now 40, which turns `sign` into `enter`.
test('a sign-in whose answer is lost shows at once', async () => {
  const { detail, verbs } = await openOnlineClass()
  loseAnswers(line.studio, /\/sign-in/)
  await expect(verbs.run('sign')).rejects.toThrow()
  expect(detail.actions).toEqual(['enter'])
})

test('without a network the booking stays as it was; the first tap with one looks, and sends nothing again', async () => {
  const { detail, verbs } = await openOnlineClass()
  const mend = loseAnswers(line.studio, /./)
  await expect(verbs.run('sign')).rejects.toThrow()
  // This tap only looks. No answer comes, so the booking on show stays and nothing is thrown.
  await verbs.run('sign')
  expect(detail.actions).toEqual(['sign', 'cancel'])

  mend()
  // Now the look succeeds and finds that the first sign-in had arrived: status 20 has become 40,
  // so the action isn't run again.
  const tap = verbs.run('sign')
  expect(notices.loading).not.toBeNull()
  await tap
  expect(detail.actions).toEqual(['enter'])
})

test('a booking that does not come leads back, but only from its own page', async () => {
  const [booking] = await bookings()
  await open(booking!)
  line.trouble = ({ query }) => (query.startsWith('id=1&') ? refusal(500) : undefined)
  await push('pages/order/detail/index', { id: 1, hall_id: 1 })
  await vi.waitUntil(() => pages().length === 1)

  // The member was faster than the answer.
  await push('pages/order/detail/index', { id: 3, hall_id: 1 })
  // The page is left before its request ends. A late `back` would close the page beneath, so one
  // page must remain.
  await back()
  await vi.waitUntil(() => line.calls.some(({ query }) => query.startsWith('id=3&')))
  await vi.advanceTimersByTimeAsync(100)
  expect(pages()).toHaveLength(1)
})
