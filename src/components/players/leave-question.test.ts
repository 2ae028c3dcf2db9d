/*
 * Fixes the order of the checks, locked before finished before length, and that reaching the limit
 * exactly is long enough.
 */
import { expect, test } from 'vitest'
import { leaveState } from './leave-question'

test.each([
  [{ watchTime: 59 }, 'tooShort'],
  [{ watchTime: 60 }, 'stash'],
  [{ watchTime: 60, noticeTime: 120 }, 'tooShort'],
  [{ watchTime: 10, isEnd: true }, 'finished'],
  [{ watchTime: 600, isEnd: true, isNextlock: true }, 'locked'],
])('leaving with %o asks the question "%s"', (progress, state) => {
  expect(leaveState(progress)).toBe(state)
})
