/*
 * Runs the coach list in a page against the test studio, with a position that each test controls.
 * The tests switch tabs, then look at the last query sent and at the names that came back.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { privateCourseApi } from '@/api/PrivateCourseApi'
import { place, type Position } from '@/platform/place/place'
import { inPage } from '../../../../tests/in-page'
import { useStudio } from '../../../../tests/studio'
import { useCoachList } from './use-coach-list'

const hangzhou = { longitude: 120.13, latitude: 30.26 }

beforeEach(() => void useStudio())

/**
 * The position goes in before the page opens, and the first page of coaches is loaded before the
 * test goes on.
 */
async function open(position: Promise<Position>) {
  vi.spyOn(place, 'position').mockReturnValue(position)
  // Spied on but not replaced, so the studio still answers.
  const asked = vi.spyOn(privateCourseApi, 'getprivCoachList')
  const list = await inPage(useCoachList, 'pages/privatecourse/coachlist?mode=2')
  await list.coaches.loadMore()
  const names = () => list.coaches.items.map(({ coach_name }) => coach_name)
  return { ...list, names, lastQuery: () => asked.mock.lastCall?.[0] }
}

test('the position chooses the province of the offline tab, and of that tab only', async () => {
  const { showTab, search, typed, names, lastQuery } = await open(Promise.resolve(hangzhou))
  await search({ gender: 1 })
  expect(names()).toEqual(['许知远'])
  await showTab(true)
  expect(lastQuery()).toMatchObject({ class_mode: '2,3', hall_id: 1, province: '330000', gender: undefined })
  expect(names()).toEqual(['顾南星'])

  // The word is only typed, not searched for; changing the tab picks it up, because `showTab` goes
  // through `search`. The point stays in the query, the province doesn't.
  typed.value = '普拉提'
  await showTab(false)
  expect(lastQuery()).toMatchObject({
    class_mode: 1,
    hall_id: 4,
    province: undefined,
    member_point: '120.13,30.26',
  })
  expect(names()).toEqual(['沈若溪'])
})

test('a position that takes more than five seconds is not waited for, and dropped', async () => {
  let locate = () => {}
  const { showTab, filter, names } = await open(new Promise((resolve) => (locate = () => resolve(hangzhou))))
  // Faked only after the page has opened, and only `setTimeout`.
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  const shown = showTab(true)
  // 4900 ms and another 100 make the full 5000 of `locatingTime`: just before, the list is still
  // empty, and then it loads without a position.
  await vi.advanceTimersByTimeAsync(4900)
  expect(names()).toEqual([])
  await vi.advanceTimersByTimeAsync(100)
  await shown
  expect(names()).toHaveLength(5)
  // The position now arrives after the race is decided, so it must leave the filter alone.
  locate()
  await vi.advanceTimersByTimeAsync(100)
  expect(filter.memberPoint).toBeUndefined()
})
