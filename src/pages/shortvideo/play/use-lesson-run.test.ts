/*
 * Plays a course of five lessons from first to last on a faked date, and expects one created study
 * for each and the course page at the end.
 */
import { expect, test, vi } from 'vitest'
import { pages } from '@/shell'
import { enterAs } from '@/ums/demo'
import { inPage } from '../../../../tests/in-page'
import { useLine } from '../../../../tests/line'
import { useLessonRun } from './use-lesson-run'

test('finishes each lesson under the key that it was given, and after the last opens the course', async () => {
  // Just the date is faked: the waits below need real timers.
  vi.useFakeTimers({ toFake: ['Date'] })
  const line = useLine({ now: () => Date.now() })
  await enterAs('vip')
  const run = await inPage(useLessonRun, 'pages/shortvideo/play/index?id=105001')
  const created = () => line.calls.filter(({ path }) => path.endsWith('study/member/create'))

  for (const number of [1, 2, 3, 4, 5]) {
    await vi.waitFor(() => expect(created()[number - 1]?.body).toMatchObject({ node_num: number }))
    // Lets the creation be answered before the clock jumps, so that its start lies 180 seconds
    // back.
    await new Promise((done) => setTimeout(done))
    vi.setSystemTime(Date.now() + 180_000)
    await run.onEnded()
  }
  vi.useRealTimers()
  expect(pages().at(-1)).toMatchObject({
    route: 'pages/shortvideo/detail/index',
    query: { id: '105', haveCall: 'true' },
  })
})
