/*
 * Signs a demo coach in, then checks the times at which the button is open and that a double tap
 * signs in once.
 */
import { expect, test, vi } from 'vitest'
import { enterAs } from '@/ums/demo'
import { inMinutes } from '../../../../tests/activities'
import { inPage } from '../../../../tests/in-page'
import { useLine } from '../../../../tests/line'
import { buttonOf, useCoachClasses } from './use-coach-classes'

test('the coach signs in once, from half an hour before a class until its end, and may then enter', async () => {
  const line = useLine()
  await enterAs('coach')
  const teaching = await inPage(useCoachClasses)
  await teaching.classes.loadMore()
  const lesson = teaching.classes.items[0]!

  const isClosed = (from: number) =>
    buttonOf({ ...lesson, start_time: inMinutes(from), end_time: inMinutes(from + 60) }).isClosed
  // With classes of 60 minutes, 31 minutes ahead is too early and 29 is open; begun 59 minutes
  // ago, one minute is left, and at 61 the class is over.
  expect([31, 29, -59, -61].map(isClosed)).toEqual([true, false, false, true])

  // Both taps start before either is answered, so only the busy guard can keep it to one call.
  await Promise.all([teaching.press(lesson), teaching.press(lesson)])
  await vi.waitFor(() => expect(buttonOf(teaching.classes.items[0]!).label).toBe('进入课堂'))
  expect(line.calls.filter(({ path }) => path.endsWith('coach-check'))).toHaveLength(1)
})
