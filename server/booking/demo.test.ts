/*
 * Checks that the generated timetable and the demo members' bookings fit together at awkward hours
 * of the day, such as just before and after midnight. The first test goes through the app's own
 * API as each demo member; the second reads the timetable directly.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { bookingApi } from '@/api/BookingApi'
import { hallCourseApi } from '@/api/HallCourseApi'
import { enterAs } from '@/ums/demo'
import { useStudio } from '../../tests/studio'
import { classesOn } from './timetable'

test.each(['00:05', '03:50', '08:40', '14:20', '20:50', '23:55'])(
  'the demo makes sense at %s',
  async (time) => {
    // Only Date is replaced; timers stay real, so awaited calls that use them can still finish.
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(`2030-03-06 ${time}`) })
    onTestFinished(() => void vi.useRealTimers())
    useStudio()

    for (const member of ['plain', 'vip']) {
      await enterAs(member)
      const { data: booked } = await bookingApi.getBookingList({ mode: '', status: 20, size: 50 })
      const held = booked
        .map(({ course_detail }) => course_detail)
        .sort((a, b) => a.start_at.localeCompare(b.start_at))
      // After sorting by start, comparing neighbours is enough to find an overlap. The first has
      // no neighbour before it, and index 0 drops it.
      expect(held.filter(({ start_at }, index) => index && start_at < held[index - 1]!.end_at)).toEqual([])

      for (const hall_id of [1, 2, 3, 4]) {
        const { data: classes } = await hallCourseApi.getList({ hall_id, date: '2030-03-06', size: 50 })
        expect(classes.slice(0, 3).map(({ current_status }) => current_status)).toContain(1)
        // Takes in both 2 and -2, full with and without room in the queue.
        const full = classes.filter(({ current_status }) => Math.abs(current_status) === 2)
        expect(full.filter(({ welfare_amount_left }) => welfare_amount_left)).toEqual([])
      }
    }
  },
)

test('no coach teaches two classes at once', () => {
  const days = ['2030-02-28', '2030-03-01', '2030-03-02']
  const midnight = new Date('2030-03-01 00:00').getTime()
  const classes = [1, 2, 3, 4, 5].flatMap((hall) => days.flatMap((day) => classesOn(hall, day, midnight)))
  // Both comparisons are strict, so a class may start the moment the coach's last one ends.
  const clashes = classes.filter((one) =>
    classes.some(
      ({ id, coach, start, end }) =>
        id !== one.id && coach.id === one.coach.id && start < one.end && one.start < end,
    ),
  )
  expect(clashes).toEqual([])
})
