/*
 * Runs `useStudy` in an effect scope against a fake server, on timers that the tests move by hand.
 * `open` writes each call but the config's into `sent` before it is answered, so a failed call is
 * listed as well. Stopping the scope stands for closing the page, and that sets off the leave.
 * What is lost after that moves into the queue of `unsentReports`, which outlives the page and is
 * shared by all tests here, so some of them check that no timer is left.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { effectScope } from 'vue'
import type { CreatedStudy, StashedStudy } from '@/api/records/studies'
import { ApiError } from '@/client/errors'
import { useAppStore } from '@/store'
import { ums } from '@/ums'
import { questions } from '../../../tests/questions'
import { useStudy, type StudyOptions } from './use-study'
import type { StudyApi } from './use-study-session'

beforeEach(() => {
  // `performance` belongs in the list because the practice clock reads `performance.now()`: it has
  // to move together with the interval that calls for reports.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'setTimeout', 'Date', 'performance'] })
  return () => vi.useRealTimers()
})

/**
 * The async variant lets promises settle between timers, so `pass(0)` moves no time but still lets
 * pending answers arrive.
 */
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)
const created: CreatedStudy = { study_key: 'new', practice_id: 7, create_time: '' }
const stashed = { practice_id: 7, study_key: 'old', time: 300, schedule_time: 125, device: 'tablet' }

/** A study of lesson 2 of course 1, against a server whose calls are written down. */
function open(
  answers: Partial<Record<keyof StudyApi, (body: never) => unknown>> = {},
  options: StudyOptions = {},
) {
  const sent: [call: string, body: Record<string, unknown>][] = []
  const usual = {
    stash: () => ({}),
    create: () => created,
    upload: () => ({}),
    leave: () => ({}),
    leavePractice: () => ({}),
  }
  const calls = Object.entries({ ...usual, ...answers }).map(([name, answer]) => [
    name,
    async (body: never) => {
      sent.push([name, body])
      return answer(body)
    },
  ])
  // These become a `noticeTime` of 2 * 60 = 120 seconds and a `completeRate` of 50 percent, in
  // place of the usual 60 and 80.
  const config = async () => ({ practice_push_time: 2, study_complete_rate: 50 })
  const scope = effectScope()
  // The composables register their clean-up with `onScopeDispose`, which needs an active scope.
  // `config` is added after the recorded calls and so never shows up in `sent`.
  const study = scope.run(() => useStudy({ ...options, api: { ...Object.fromEntries(calls), config } }))!
  onTestFinished(() => scope.stop())
  study.prepare({ course_id: 1, course_node_id: 2 })
  return {
    study,
    sent,
    bodies: (call: string) => sent.filter(([name]) => name === call).map(([, body]) => body),
    async closePage() {
      // Stopping only starts the leave, which waits on promises before it calls the server. The
      // empty `pass` lets it get there.
      scope.stop()
      await pass(0)
    },
  }
}

test('a new study: totals every ten seconds and at a pause, then the two leaves in their order', async () => {
  const onLeft = vi.fn()
  const { study, sent, closePage } = open({}, { onLeft })
  expect(await study.resume()).toBe('none')
  await study.create()
  study.onPlay()
  await pass(12)
  study.onTime({ currentTime: 17.6, duration: 600 })
  study.onPause()
  await pass(100)
  study.onPlay()
  await pass(3)
  await closePage()

  const session = { course_id: 1, course_node_id: 2, isFinish: false }
  // The interval reports at 10 s, still at place 0. The pause reports 12 s and 17.6 rounded to 18.
  // The 100 s of pause don't count, and the last 3 s are too short for a report, so they reach the
  // server with the leave: 12 + 3 = 15.
  expect(sent).toEqual([
    ['stash', { course_id: 1, course_node_id: 2 }],
    ['create', { ...session, study_key: '', platform: 'app' }],
    ['upload', { study_key: 'new', time: 10, schedule_time: 0 }],
    ['upload', { study_key: 'new', time: 12, schedule_time: 18 }],
    ['leave', { ...session, study_key: 'new', practice_id: 7, time: 15, schedule_time: 18 }],
    ['leavePractice', { course_id: 1 }],
  ])
  expect(onLeft).toHaveBeenCalledOnce()
  expect(vi.getTimerCount()).toBe(0)
})

test('counts by the clock, however late the timers come, and loses no fractions between pauses', async () => {
  let time = 0
  const { study } = open({}, { now: () => time })
  for (const stretch of [600, 600, 600, 90_200]) {
    study.onPlay()
    time += stretch
    study.onPause()
    time += 5000
  }
  // 3 * 0.6 + 90.2 = 92 seconds. Rounding down at each pause would give only 90.
  expect(study.progress().watchTime).toBe(92)
})

test('a stashed study goes on under its key, and what the server kept with it goes back', async () => {
  const { study, bodies, closePage } = open({ stash: () => stashed })
  expect(await study.resume()).toEqual({ position: 125 })
  study.onPlay()
  await pass(4)
  study.settle()
  await closePage()
  // `device` is a field that the study never reads. It comes back because the whole stash is
  // spread into the session, and the session into the leave. The time is 300 + 4.
  expect(bodies('leave')).toMatchObject([{ ...stashed, time: 304, is_settle: true }])
})

test('a study that is kept gets a last report and no leave', async () => {
  const { study, sent, closePage } = open({ stash: () => stashed })
  await study.resume()
  study.keep()
  await closePage()
  expect(sent.map(([name]) => name)).toEqual(['stash', 'upload'])
})

test.each([stashed, {}])('a late stash answer leaves a running study alone: %j', async (answer) => {
  const stash = questions<StashedStudy>()
  const { study, bodies } = open({ stash: stash.ask })
  const resumed = study.resume()
  // `create` puts a new session object in place of the one that the stash was asked for, and
  // `resume` compares the two. The 300 stashed seconds therefore stay out of the total below.
  await study.create()
  study.onPlay()
  await pass(6)
  await stash.asked[0]!.answer(answer)
  await pass(4)
  expect(await resumed).toBe('unknown')
  expect(bodies('upload')).toEqual([{ study_key: 'new', time: 10, schedule_time: 0 }])
})

test.each([
  [stashed, 310],
  [{}, 10],
])('what plays before the stash answers is counted on top of it: %j', async (answer, seconds) => {
  const stash = questions<StashedStudy>()
  const { study } = open({ stash: stash.ask })
  void study.resume()
  study.onPlay()
  await pass(10)
  await stash.asked[0]!.answer(answer)
  // `resume` adds the stashed seconds to what the clock shows by then: 300 + 10, or the 10 alone
  // when there is no stash.
  expect(study.progress().watchTime).toBe(seconds)
})

test.each([
  [60, 125],
  [201.8, 202],
])('a late stash takes a film that has played to %d s to %d, and never back', async (played, position) => {
  const stash = questions<StashedStudy>()
  const { study, bodies, closePage } = open({ stash: stash.ask }, { leavesAtFurthest: true })
  const resumed = study.resume()
  study.onTime({ currentTime: played, duration: 600 })
  await stash.asked[0]!.answer(stashed)
  // The larger of the two places wins: 125 over 60, but 201.8, rounded to 202, over 125.
  expect(await resumed).toEqual({ position })
  await closePage()
  expect(bodies('leave')).toMatchObject([{ schedule_time: position }])
})

/** A call that gets no answer until the network, or the login, is `back`. */
function offline(answer = {}, status = 0) {
  let isBack = false
  const call = () => (isBack ? answer : Promise.reject(new ApiError(status)))
  return { call, back: () => (isBack = true) }
}

test('a last leave that is lost goes out again until it is answered, and then no more', async () => {
  const network = offline()
  const onLeft = vi.fn()
  const { study, bodies, closePage } = open({ leave: network.call }, { onLeft })
  await study.create()
  study.onPlay()
  await pass(7)
  await closePage()
  await pass(30)
  network.back()
  await pass(300)
  // The first goes out at the close, the second fails after 30 s, and the third is answered after
  // 60 s. The time stays 7 because the repeat sends the totals taken at the close.
  expect(bodies('leave')).toMatchObject([{ time: 7 }, { time: 7 }, { time: 7 }])
  expect(onLeft).toHaveBeenCalledOnce()
  expect(vi.getTimerCount()).toBe(0)
})

test.each([
  { next: 7, leaves: [7, 7] },
  { next: 8, leaves: [7] },
])('a leave that lacked a login waits for its own member, and nobody else sends it: $next', async (who) => {
  const user = vi.spyOn(ums.authService, 'user', 'get').mockReturnValue({ uid: 7 })
  const network = offline({}, 401)
  const { study, bodies, closePage } = open({ leave: network.call })
  await study.create()
  study.onPlay()
  await pass(7)
  // With nobody logged in the study doesn't count as foreign, so the leave is still tried. It
  // fails with the 401 and waits in the queue.
  user.mockReturnValue(null)
  await closePage()
  network.back()
  user.mockReturnValue({ uid: who.next })
  await pass(30)
  expect(bodies('leave').map(({ time }) => time)).toEqual(who.leaves)
})

test('a page that closes for another member’s login reports nothing in their name', async () => {
  const user = vi.spyOn(ums.authService, 'user', 'get').mockReturnValue({ uid: 7 })
  const { study, sent, closePage } = open()
  await study.create()
  study.onPlay()
  user.mockReturnValue({ uid: 8 })
  study.onPause()
  await closePage()
  // Both the pause and the close stop at `isForeign` before any call, and nothing is queued for
  // later either.
  expect(sent.map(([name]) => name)).toEqual(['create'])
})

test('the lost report of a kept study goes out before the next stash is asked for', async () => {
  const network = offline()
  const first = open({ stash: () => stashed, upload: network.call })
  await first.study.resume()
  first.study.keep()
  await first.closePage()
  network.back()
  let uploadsBefore = 0
  // `untilAnswered` asks through `thenAsk`, which first sends what waits. `void` makes the stash
  // answer undefined, so this second study finds nothing to take up.
  await open({ stash: () => void (uploadsBefore = first.bodies('upload').length) }).study.resume()
  expect(uploadsBefore).toBe(2)
  expect(vi.getTimerCount()).toBe(0)
})

test.each([
  ['lost', 0],
  ['without a login', 401],
])('a create that was %s is sent again when a report is due, and every second counts', async (_, status) => {
  const network = offline(created, status)
  const { study, bodies } = open({ create: network.call })
  await study.create()
  study.onPlay()
  await pass(25)
  network.back()
  await pass(15)
  // One at the start, then one with each report due at 10, 20 and 30 s. The one at 30 s succeeds,
  // but its report finds no key yet, so the first upload goes out at 40 s with the full total.
  expect(bodies('create')).toHaveLength(4)
  expect(bodies('upload')).toMatchObject([{ study_key: 'new', time: 40 }])
})

test.each([
  ['the network', 0],
  ['a login', 401],
])('a stash is asked for until there is %s, and what was practised meanwhile counts', async (_, status) => {
  // After a 401 the question is repeated only once the store says that there is a login. After a
  // lost answer it is repeated every 2 s whatever the store says.
  useAppStore().changeLoginStatus(false)
  const network = offline(stashed, status)
  const { study } = open({ stash: network.call })
  const resumed = study.resume()
  study.onPlay()
  await pass(60)
  network.back()
  useAppStore().changeLoginStatus(true)
  await pass(2)
  expect(await resumed).toEqual({ position: 125 })
  // The answer comes at the next try, 2 s after the network is back: 300 + 60 + 2.
  expect(study.progress().watchTime).toBe(362)
})

test('a create that is refused is not sent again', async () => {
  const { study, sent, closePage } = open({ create: () => Promise.reject(new ApiError(400)) })
  await study.create()
  study.onPlay()
  await pass(25)
  await closePage()
  // Only the create itself: a refusal doesn't set `isCreateLost`, and without a key neither the
  // reports nor the leave are sent.
  expect(sent).toHaveLength(1)
})

test('without a key nothing is reported; a key that comes after the page has gone is still left', async () => {
  const create = questions<CreatedStudy>()
  const { study, sent, closePage } = open({ create: create.ask })
  void study.create()
  study.onPlay()
  await pass(25)
  study.onPause()
  await closePage()
  expect(sent).toHaveLength(1)
  // The leave has been waiting for `creating` since the page closed, and reads the key only after
  // that.
  await create.asked[0]!.answer(created)
  expect(sent[1]).toMatchObject(['leave', { study_key: 'new', time: 25 }])
})

test('is complete by the seconds practised, not by the place; a leave may tell the furthest place', async () => {
  const { study, bodies, closePage } = open({}, { leavesAtFurthest: true })
  await study.create()
  study.onPlay()
  await pass(49)
  study.onTime({ currentTime: 95, duration: 100 })
  // Half of 100 s is needed, so 49 s isn't enough although the place is 95. One more second
  // completes it.
  expect(study.progress()).toEqual({ watchTime: 49, noticeTime: 120, isEnd: false })
  await pass(1)
  study.onTime({ currentTime: 3, duration: 100 })
  expect(study.progress().isEnd).toBe(true)
  await closePage()
  expect(bodies('leave')).toMatchObject([{ schedule_time: 95 }])
})

test.each([
  ['left', () => ({ unlock: true }), ['leave', 'leavePractice']],
  ['refused', () => ({ message: 'error' }), ['leave', 'leave']],
  ['failed', () => Promise.reject(new Error('lost')), ['leave', 'leave']],
])(
  'a page that closes during a leave sends another only if the study is still open: %s',
  async (outcome, leave, calls) => {
    // Without `asksUnlock` an answer of `error` would count as left. The close waits for the
    // running leave and then tries its own, which sends nothing once the first has cleared the
    // key.
    const { study, sent, closePage } = open({ leave }, { asksUnlock: () => true })
    await study.create()
    const leaving = study.leave()
    await closePage()
    expect(await leaving).toBe(outcome)
    expect(sent.slice(1).map(([name]) => name)).toEqual(calls)
  },
)
