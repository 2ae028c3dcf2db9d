/*
 * Opens the course page at an address with a day in it, and reads the length, the starts and the
 * marked day that follow from it.
 */
import { expect, test, vi } from 'vitest'
import { privateCourseApi } from '@/api/PrivateCourseApi'
import type { PrivateCourseDetail } from '@/api/records/private-classes'
import { inPage } from '../../../../tests/in-page'
import { useStudio } from '../../../../tests/studio'
import { useCourseTimes } from './use-course-times'

test('a course without the standard length begins with its first, and its starts are those of that length', async () => {
  const date = useStudio().day(5)
  // There is no rate of 1, so 1.5 is taken: 45 × 1.5 = 67.5, rounded to 68 minutes. To end by
  // 22:00 such a class starts by 20:52, which makes 20:50 the last five-minute step.
  const detail = { course_info: { duration: 45, duration_rate: [1.5, 2] }, coach_info: {} }
  vi.spyOn(privateCourseApi, 'courseDetail').mockResolvedValue(detail as PrivateCourseDetail)
  const address = `pages/privatecourse/coursedetail?course_id=3&coach_id=3&hall_id=1&courseDate=${date}`
  const { minutes, day } = await inPage(useCourseTimes, address)
  // The coach's day ends at 22:00.
  await vi.waitFor(() => expect([minutes.value, day.value?.slots.at(-1)?.date]).toEqual([68, '20:50']))
})

test('a day beyond the strip keeps its starts while today is marked, until a tap moves there', async () => {
  const studio = useStudio()
  const address = `pages/privatecourse/coursedetail?course_id=3&coach_id=3&hall_id=1&courseDate=${studio.day(12)}`
  const { date, markedDate, chooseDay } = await inPage(useCourseTimes, address)
  expect([date.value, markedDate.value]).toEqual([studio.day(12), studio.day(0)])
  chooseDay(markedDate.value)
  expect(date.value).toBe(studio.day(0))
})
