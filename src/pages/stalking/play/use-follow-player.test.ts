/*
 * Runs the follow-along player in a page against a fake playback, with practice time moved by hand
 * and the server's calls recorded. `open` waits until course and renditions have settled, then
 * hands out the levers; each test fires the player's events as the `VideoView` would and looks at
 * the reports, dialogs or route that result.
 */
import { expect, test, vi } from 'vitest'
import { pages, pressBack } from '@/shell'
import { notices } from '@/shell/notices'
import { enterAs } from '@/ums/demo'
import { inPage } from '../../../../tests/in-page'
import { refusal, useLine } from '../../../../tests/line'
import { fakePlayback, usePracticeTime } from '../../../../tests/playback'
import { useFollowPlayer } from './use-follow-player'

/**
 * The default pattern matches only an empty path, so no request is refused unless a test names
 * one.
 */
async function open(id: number, failing = /^$/) {
  const line = useLine()
  await enterAs('plain')
  line.trouble = ({ path }) => (failing.test(path) ? refusal(400) : undefined)
  const pass = usePracticeTime()
  const video = fakePlayback()
  const onLeft = vi.fn()
  const address = `pages/stalking/play/index?id=${id}&node=true`
  const player = await inPage(() => useFollowPlayer(() => video, { onLeft }), address)
  await vi.waitFor(() => expect(player.film.course.busy || player.film.renditions.busy).toBe(false))
  // Only uploads and leaves count as reports; loading the course and its stash is left out.
  const reports = () => line.calls.filter(({ path }) => /upload|leave/.test(path))
  return { line, player, video, pass, onLeft, reports }
}

const route = () => pages().at(-1)?.route

test('a stashed course starts where it stood; its end leaves study and practice, in that order', async () => {
  const { player, pass, onLeft, reports } = await open(204)
  await vi.waitFor(() => expect(player.startAt).toBe(65))
  player.events.play()
  // Only 55 s pass here, yet the report must say 120, as the course was resumed at 65.
  pass(55)
  player.events.timeupdate({ currentTime: 120, duration: 120 })
  player.events.ended()
  await vi.waitFor(() => expect(onLeft).toHaveBeenCalled())
  expect(reports()).toMatchObject([
    { path: 'shortvideo/study/member/leave', body: { time: 120, schedule_time: 120, isFinish: true } },
    { path: 'shortvideo/practice/member/leave', body: { course_id: 204 } },
  ])
})

test('back on a paused film asks and leaves it paused; without a stash it reports under no key', async () => {
  const { player, video, reports } = await open(201, /stash/)
  player.events.play()
  player.events.pause()
  await pressBack()
  expect([route(), player.exit.isAsking]).toEqual(['pages/stalking/play/index', true])
  // Asking to leave pauses a film, but must not start one that the member had paused already.
  expect(video.play).not.toHaveBeenCalled()
  player.exit.answer('close')
  await vi.waitFor(() => expect(route()).toBe('pages/index/index'))
  await vi.waitFor(() => expect(reports()).toHaveLength(3))
  // The string '201' is the id from the address, the number 201 that of the loaded course; the
  // study is prepared with both.
  expect(reports().map(({ body }) => body)).toMatchObject([
    { time: 0, schedule_time: 0 },
    { course_id: '201', time: 0, schedule_time: 0 },
    { course_id: 201 },
  ])
})

test('of the uploads that fail in a row only the first is told', async () => {
  const { line, player } = await open(204)
  await vi.waitFor(() => expect(player.startAt).toBe(65))
  async function dialogsAfterPause(isOffline: boolean) {
    line.trouble = () => (isOffline ? new TypeError('Failed to fetch') : undefined)
    player.events.pause()
    // One turn of the timer queue lets the upload fail and its dialog appear before they are
    // counted.
    await new Promise((done) => setTimeout(done))
    const shown = notices.dialogs.length
    // Puts the dialog away, so that the next round counts from none.
    notices.dialogs[0]?.answer(true)
    return shown
  }
  const told = []
  // The second failure in a row stays silent; the upload that succeeds in the third round makes
  // the fourth failure news again.
  for (const isOffline of [true, true, false, true]) told.push(await dialogsAfterPause(isOffline))
  expect(told).toEqual([1, 0, 0, 1])
})

// Without a course the exit's guard is false, so back isn't held up by a question.
test('back passes when no course has come', async () => {
  await open(201, /get-detail/)
  await pressBack()
  expect(route()).toBe('pages/index/index')
})

// The taps come 0.2 s apart, within the 300 ms of a double tap. The second pauses and clears the
// remembered time, so the third counts as a single tap and hides the controls that the first had
// shown.
test('of three quick taps the second pauses, and the others turn the controls', async () => {
  const { player, video, pass } = await open(201)
  const shown = [1, 2, 3].map(() => {
    player.events.tap()
    pass(0.2)
    return player.showsControls
  })
  expect(shown).toEqual([true, true, false])
  expect(video.pause).toHaveBeenCalledOnce()
  // A film on its way tells of no play. What was tapped last holds when it comes.
  player.film.toggle()
  expect(player.film.isPlaying).toBe(true)
})
