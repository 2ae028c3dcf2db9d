/*
 * Plays a timed quiz through useRound on a test line, with the clock moved by hand, to show when a
 * question is answered, passed over or kept. The setup opens the page and lets 600 ms go by, the
 * glance during which taps are ignored. Tests read what was sent from line.calls and make requests
 * fail through line.trouble.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { activityApi } from '@/api/ActivityApi'
import { notices } from '@/shell/notices'
import { enterAs } from '@/ums/demo'
import { inPage } from '../../../../tests/in-page'
import { refusal, useLine } from '../../../../tests/line'
import { useRound } from './use-round'

const address = 'pages/activity/single-player-answer/index?activity_id=7&stage_id=702'

let line: ReturnType<typeof useLine>
let round: ReturnType<typeof useRound>
beforeEach(async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'] })
  line = useLine()
  await enterAs('plain')
  round = await inPage(useRound, address)
  await vi.waitUntil(() => round.countdown.left)
  // No question is answered before it was seen.
  vi.advanceTimersByTime(600)
  return () => vi.useRealTimers()
})

const isAnswer = ({ path }: { path: string }) => path.endsWith('handle')
const sent = () => line.calls.filter(isAnswer).map(({ body }) => body)

test('time moves on without sending, but not past the last question', async () => {
  // The first 20 seconds use up question one; the second has then stood for 12, which is the
  // duration sent.
  vi.advanceTimersByTime(20_000 + 12_000)
  round.choose('A')
  round.choose('C')
  await round.next()
  expect(sent()).toMatchObject([{ question_id: 7, solution: 'C', duration: 12, round: 2 }])

  // Long enough for the rest to run out; the last one stays, and its duration is capped at the
  // limit of 20.
  vi.advanceTimersByTime(120_000)
  round.choose('A')
  await round.next()
  expect(sent()[1]).toMatchObject({ question_id: 10, duration: 20 })
  expect(notices.toast?.text).toBe('答题完成')
})

test('a multiple choice takes at least two, in the order of the options', async () => {
  vi.advanceTimersByTime(40_000)
  round.choose('C')
  await round.next()
  expect(notices.toast?.text).toBe('多选题请选择多个答案')
  // C is now chosen before A, but send walks the options, so the solution reads AC.
  round.choose('A')
  await round.next()
  expect(sent()).toMatchObject([{ solution: 'AC' }])
})

test('neither time running out while an answer is sent nor a double tap skips a question', async () => {
  const letGo = line.holdBack(isAnswer)
  round.choose('B')
  const sending = round.next()
  // Past the 20-second limit, but while busy the countdown's end doesn't raise the index.
  vi.advanceTimersByTime(25_000)
  letGo()
  await sending
  // This second tap meets a question just shown with nothing chosen, so next ignores it.
  await round.next()
  expect([round.index, round.countdown.left]).toEqual([1, 20])
})

test('taps that come as the time runs out neither answer nor skip the next question unseen', async () => {
  // With the 600 ms from the setup this makes 20.1 seconds: question two has stood for about 100
  // ms.
  vi.advanceTimersByTime(19_500)
  round.choose('A')
  await round.next()
  expect([round.index, sent()]).toEqual([1, []])
  vi.advanceTimersByTime(1000)
  await round.next()
  expect(round.index).toBe(2)
})

test('a retry of the questions brings the time limit, too', async () => {
  // Both requests of the page fail, so the stage has no answer either and the retry must ask for
  // it again.
  line.trouble = () => refusal(422)
  round = await inPage(useRound, address)
  await vi.waitUntil(() => round.questions.failed)
  line.trouble = () => {}
  await round.questions.retry()
  await vi.waitUntil(() => round.limit === 20)
})

test('a refused answer stays chosen', async () => {
  line.trouble = (call) => (isAnswer(call) ? refusal(422) : undefined)
  round.choose('B')
  await round.next()
  expect([round.index, round.chosen, notices.toast?.text]).toEqual([0, ['B'], '不行'])
})

test('an answer whose reply was lost counts, and is not sent again', async () => {
  vi.advanceTimersByTime(120_000)
  round.choose('A')
  line.trouble = async (call) => {
    if (!isAnswer(call)) return
    // Cleared first, or the handle call below would land here again without end.
    line.trouble = () => {}
    await activityApi.handle(call.body as Parameters<typeof activityApi.handle>[0])
    return new TypeError('Failed to fetch')
  }
  await round.next()
  expect(notices.toast?.text).not.toBe('答题完成')
  await round.next()
  expect(notices.toast?.text).toBe('答题完成')
  // By the page, and past it on the way that lost the reply.
  expect(sent()).toHaveLength(2)
})
