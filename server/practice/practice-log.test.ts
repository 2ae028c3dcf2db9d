/*
 * Checks the streaks and sums of the practice log against a clock that stands at noon on the 10th.
 */
import { expect, test } from 'vitest'
import { newMember } from '../account/data/members.ts'
import { createCore } from '../core.ts'
import { practiceLog } from './practice-log.ts'

const noonOf = (day: number) => new Date(2030, 2, day, 12).getTime()

// On [8, 7] the whole 9th has passed without practice, so the current streak is 0. Days 0 and -1
// are the last two of February, so the run of four crosses a month.
test.each([
  [[], 0, 0],
  [[10, 10, 9], 2, 2],
  [[9, 8], 2, 2],
  [[8, 7], 0, 2],
  [[10, 2, 1, 0, -1], 1, 4],
])('on the 10th, practice on the days %j is a streak of %i, the longest %i', (days, current, longest) => {
  const log = createCore({ now: () => noonOf(10) }).use(practiceLog)
  log.include(() =>
    days.map((day) => ({
      type: 'meditation',
      name: '雨',
      seconds: 61,
      status: 'completed',
      startedAt: noonOf(day),
    })),
  )
  // Each practice of 61 seconds counts as 2 minutes.
  expect(log.totals(newMember(1, {}))).toEqual({
    streaks: { current_streak: current, longest_streak: longest },
    summary: { practice_days: new Set(days).size, total_minutes_practiced: days.length * 2 },
  })
})
