/*
 * Checks the wording of a booking's class mode and form, and the point handed to the map.
 */
import { expect, test, vi } from 'vitest'
import type { BookingOrder } from '@/api/records/bookings'
import { place } from '@/platform/place/place'
import { classForm, classMode, openMap } from './booking'

const booking = (some: Partial<BookingOrder>) => some as BookingOrder

// Only type 2 takes the second half of its form from the mode; the others go by class_mode, where
// 0 gives 场馆. So the unknown mode 9 is '' while its form is whole.
test.each([
  [{ type: 2, course_class_mode: 3 }, '到店', '私教 ｜ 到店'],
  [{ type: 1, course_class_mode: 3, class_mode: 0 }, '场馆', '团课 ｜ 场馆'],
  [{ type: 4, course_class_mode: 1, class_mode: 1 }, '线上', '团课 ｜ 线上'],
  [{ type: 3, course_class_mode: 9, class_mode: 0 }, '', '企业 ｜ 场馆'],
])('a class of %j is held "%s"', (some, mode, form) => {
  expect([classMode(booking(some)), classForm(booking(some))]).toEqual([mode, form])
})

test('the map opens where the class is, though its point begins with the longitude', async () => {
  const open = vi.spyOn(place, 'open').mockResolvedValue()
  await openMap(booking({ store_point: '116.40,39.90', address: '建国路' }))
  expect(open).toHaveBeenCalledWith({ longitude: 116.4, latitude: 39.9, name: '建国路' })
})
