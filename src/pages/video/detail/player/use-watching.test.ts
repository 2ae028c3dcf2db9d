/*
 * Drives useWatching with player events under a faked clock and compares the reports it sends.
 * `watchVideo` collects them in `sent`, and `told` shortens each to status, seconds played and
 * place. Advancing the time moves the ten-second reports and the timestamps together, so the
 * expected figures are exact.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { useWatching, type WatchReport } from './use-watching'

// The time has no zone and is read as local time, like the timestamps expected below.
beforeEach(() => void vi.useFakeTimers({ now: new Date('2030-05-01T10:00:00') }))
afterEach(() => void vi.useRealTimers())

const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000)
const paused = { id: 1, start_watch_time: '2030-05-01 08:00:00', watch_time: 300, schedule_time: 420 }

function watchVideo(reachPercent?: number) {
  const sent: WatchReport[] = []
  const send = (report: WatchReport) => sent.push(report)
  const seek = vi.fn()
  // Stands in for a component; stopping it ends whatever the composable has bound to its scope.
  const scope = effectScope()
  onTestFinished(() => scope.stop())
  const watching = scope.run(() => useWatching({ send, seek, reachPercent: () => reachPercent }))!
  /** Status, seconds played and place of each report. */
  const told = () => sent.map(({ status, watch_time, schedule_time }) => [status, watch_time, schedule_time])
  return { watching, seek, sent, told }
}

test('reports go out at each start and every ten seconds from it; a pause neither counts nor reports', async () => {
  const { watching, sent, told } = watchVideo()
  watching.play()
  await seconds(14)
  watching.timeUpdate({ currentTime: 27.6, duration: 600 })
  watching.pause()
  await seconds(60)
  watching.play()
  await seconds(10)
  watching.leave(2)
  await seconds(60)

  // Started at 0 s, reported at 10 s, paused at 14 s. The second start reports 14 at once and 24
  // ten seconds later, not at the 20 mark. The place 27.6 is rounded to 28.
  expect(told()).toEqual([
    [0, 0, 0],
    [0, 10, 0],
    [0, 14, 28],
    [0, 24, 28],
    [2, 24, 28],
  ])
  expect(new Set(sent.map((report) => report.start_watch_time))).toEqual(new Set(['2030-05-01 10:00:00']))
  // Only a status other than watching carries an end: 14 + 60 + 10 seconds after ten o'clock.
  expect(sent.flatMap((report) => report.end_watch_time ?? [])).toEqual(['2030-05-01 10:01:24'])
})

test('a paused record is carried on: its place, its seconds and its start', async () => {
  const { watching, seek, sent, told } = watchVideo()
  watching.restore(paused)
  // The player still stands at 0 before it is moved. Were this taken as the place, the 420 would
  // be lost before the first start could seek to it.
  watching.timeUpdate({ currentTime: 0, duration: 600 })
  watching.play()
  await seconds(10)
  watching.pause()
  watching.play()

  expect(seek.mock.calls).toEqual([[420]])
  expect(told()).toEqual([
    [0, 300, 420],
    [0, 310, 420],
    [0, 310, 420],
  ])
  expect(sent[0]!.start_watch_time).toBe(paused.start_watch_time)
})

// A late record counts only if it has more seconds than the clock. 5 against 5 changes nothing;
// 300 against 5 replaces start, seconds and place, and the 5 are not added.
test.each([
  ['none', undefined, [0, 5, 0]],
  ["this visit's own", { ...paused, start_watch_time: '2030-05-01 10:00:00', watch_time: 5 }, [0, 5, 0]],
  ['an earlier one', paused, [0, 300, 420]],
])('a paused record that comes after the start: %s', async (_, record, last) => {
  const { watching, told } = watchVideo()
  watching.play()
  await seconds(5)
  watching.restore(record)
  watching.leave()
  expect(told().at(-1)).toEqual(last)
})

test('who leaves without playing reports nothing but a paused record as it was', () => {
  const { watching, told } = watchVideo()
  watching.leave()
  watching.restore(paused)
  watching.leave()
  // The first leave has no start time and stays silent. The second has the one from the record,
  // which is enough for a report without any play.
  expect(told()).toEqual([[0, 300, 420]])
})

// 80 per cent of 600 is 480 played seconds. The position of 599 doesn't help, and without a
// percentage no time update counts as the end.
test.each([
  [80, 479, false],
  [80, 480, true],
  [undefined, 600, false],
])(
  'with %s per cent asked for, %s played seconds of 600 count as the end: %s',
  async (percent, played, isEnd) => {
    const { watching } = watchVideo(percent)
    watching.play()
    await seconds(played)
    watching.timeUpdate({ currentTime: 599, duration: 600 })
    expect(watching.progress()).toEqual({ watchTime: played, isEnd })
  },
)

test('a sitting that goes on elsewhere keeps its later place', async () => {
  const { watching, seek, told } = watchVideo()
  watching.play()
  await seconds(5)
  watching.pause()
  // It has the same start but 40 seconds against 5. As the sitting has begun, the seek happens
  // here at once, and the next start doesn't repeat it.
  watching.restore({ id: 1, start_watch_time: '2030-05-01 10:00:00', watch_time: 40, schedule_time: 42 })
  watching.play()
  expect(seek.mock.calls).toEqual([[42]])
  expect(told().at(-1)).toEqual([0, 40, 42])
})

test('the end closes the sitting for good, but not the next', async () => {
  const { watching, told } = watchVideo()
  watching.play()
  await seconds(5)
  watching.end()
  await seconds(20)
  // The end clears the start time, so the record restored next opens a new sitting instead of
  // being measured against the old one.
  expect(watching.hasBegun()).toBe(false)

  watching.restore(paused)
  watching.leave()
  expect(told()).toEqual([
    [0, 0, 0],
    [1, 5, 0],
    [0, 300, 420],
  ])
})
