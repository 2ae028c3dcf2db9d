/*
 * Proves on a faked clock that a page's timers are dead once it has ended.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { createPage, endPage } from './page'

test('an answer that comes when the page has gone starts no timer any more', () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const page = createPage('pages/course/index', {}, {}, {})
  const step = vi.fn()
  endPage(page)
  page.after(1000, step)
  page.every(1000, step)
  // Long enough for four calls, one from `after` and three from `every`, had the timers lived.
  vi.advanceTimersByTime(3000)
  expect(step).not.toHaveBeenCalled()
})
