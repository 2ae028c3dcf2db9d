import { beforeEach, expect, test, vi } from 'vitest'
import { bookingApi } from '@/api/BookingApi'
import type { BookingOrder } from '@/api/records/bookings'
import { back, pages, push, usePage } from '@/shell'
import { replaceTransport } from '@/shell/http'
import { enterAs } from '@/ums/demo'
import { inPage } from '../../../../tests/in-page'
import { refusal, useLine } from '../../../../tests/line'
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

async function open({ id, hall_id }: Pick<BookingOrder, 'id' | 'hall_id'>) {
  const page = await inPage(() => {
    const detail = useBookingDetail(usePage().query)
    return { detail, verbs: useActions(() => detail.booking.value!, detail.reload) }
  }, `pages/order/detail/index?id=${id}&hall_id=${hall_id}`)
  await vi.waitUntil(() => !page.detail.booking.busy)
  return page
}

test('a sign-in whose answer is lost is found out, not sent again', async () => {
  const online = (await bookings()).find(
    ({ hall_id, display_status }) => hall_id === 4 && display_status === 20,
  )!
  const { detail, verbs } = await open(online)
  const restore = replaceTransport(async (url, init) => {
    const answer = await line.send(url, init)
    if (url.includes('/sign-in')) throw new TypeError('Failed to fetch')
    return answer
  })
  await expect(verbs.run('sign')).rejects.toThrow()
  restore()
  await verbs.run('sign')
  expect(detail.actions).toEqual(['enter'])
})

test('without a network, a second tap leaves the booking on the screen', async () => {
  const [booking] = await bookings()
  const { detail, verbs } = await open(booking!)
  line.trouble = () => new TypeError('Failed to fetch')
  await expect(verbs.cancelPlaces(1)).rejects.toThrow()
  await verbs.cancelPlaces(1).catch(() => {})
  expect(detail.booking.value).toMatchObject({ id: booking!.id })
})

test('a booking that does not come leads back, but only from its own page', async () => {
  const [booking] = await bookings()
  await open(booking!)
  line.trouble = ({ query }) => (query.startsWith('id=1&') ? refusal(500) : undefined)
  await push('pages/order/detail/index', { id: 1, hall_id: 1 })
  await vi.waitUntil(() => pages().length === 1)

  // The member was faster than the answer.
  await push('pages/order/detail/index', { id: 3, hall_id: 1 })
  await back()
  await vi.waitUntil(() => line.calls.some(({ query }) => query.startsWith('id=3&')))
  await vi.advanceTimersByTimeAsync(100)
  expect(pages()).toHaveLength(1)
})
