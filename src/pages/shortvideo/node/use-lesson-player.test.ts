/*
 * Drives the lesson player through plays, pauses, ends and changes of lesson, with recorded server
 * calls, a fake video and a practice clock that moves by hand. open() mounts the page and waits
 * until the opened lesson has asked for its stash; play() then starts the video and lets seconds
 * pass. The tests check which requests went out, with what times, and where the video was sent. As
 * answers come asynchronously, settled() stands between an action and what is expected of it.
 */
import { expect, test, vi } from 'vitest'
import { pages } from '@/shell'
import { ums } from '@/ums'
import { enterAs } from '@/ums/demo'
import { inPage } from '../../../../tests/in-page'
import { refusal, useLine } from '../../../../tests/line'
import { fakePlayback, usePracticeTime } from '../../../../tests/playback'
import { useLessonPlayer } from './use-lesson-player'

/** `plain` has completed the first lesson of the free course; the second lasts a minute. */
async function open(query = 'course_id=101&id=101002', as: 'plain' | 'vip' = 'plain', slow = /^$/) {
  const line = useLine()
  await enterAs(as)
  // The default `slow` matches just an empty path, so nothing is held back unless a test names a
  // path.
  const letGo = line.holdBack(({ path }) => slow.test(path))
  const pass = usePracticeTime()
  const video = fakePlayback()
  const player = await inPage(() => useLessonPlayer(() => video), `pages/shortvideo/node/index?${query}`)
  const sent = (path: string) => line.calls.filter((call) => call.path.endsWith(path)).map(({ body }) => body)
  /** Until the server's answers have been handled. */
  async function settled() {
    // The -1 makes sure of a first turn; it goes round again while the last turn brought a new
    // call, as one answer may lead to the next request.
    for (let seen = -1; seen !== line.calls.length;) {
      seen = line.calls.length
      await new Promise((done) => setTimeout(done))
    }
  }
  await vi.waitFor(() => expect(sent('stash')).toHaveLength(1))
  await settled()

  async function play(seconds: number) {
    player.study.onPlay()
    await settled()
    pass(seconds)
  }
  return { line, player, video, sent, play, settled, letGo }
}

test('an end that comes too soon is refused; the same study goes on from the middle and opens the next', async () => {
  const { player, video, sent, play, settled } = await open()
  await play(20)
  await player.onEnded()
  expect(player.study.exit).toMatchObject({ isAsking: true, progress: { isNextlock: true } })
  expect(sent('practice/member/leave')).toEqual([])
  // hasEnded is still set from the refused end, so this one sends no second leave.
  await player.onEnded()
  expect(sent('study/member/leave')).toHaveLength(1)

  player.study.exit.answer('confirm')
  // Half of the lesson's 60 seconds. The 30 played from there join the 20 before them, hence 50 in
  // the second leave.
  expect(video.seek).toHaveBeenLastCalledWith(30)
  await play(30)
  await player.onEnded()
  await settled()
  expect(sent('study/member/create')).toHaveLength(1)
  expect(sent('study/member/leave')).toMatchObject([
    { time: 20, is_messge: true },
    { time: 50, is_messge: true },
  ])
  expect(player.lessons.next?.lock).toBe(false)
  expect(player).toMatchObject({ isLoading: false, study: { hasPlayed: false, points: 5 } })
})

test('a report that opens the next lesson does so in the list at once', async () => {
  const { player, play, settled } = await open()
  await play(48)
  player.study.onPause()
  await settled()
  expect(player.lessons.next?.lock).toBe(false)
  expect(player.study).toMatchObject({ hasUnlocked: true, points: 5 })
})

test('a stashed lesson goes on where it stood, once, and no study is created', async () => {
  const { player, video, sent, play } = await open('course_id=103&id=103003', 'vip')
  await play(3)
  player.study.onPause()
  await play(0)
  // The second play finds hasPlayed set and doesn't seek again. 47 from the stash and 3 played
  // make the 50.
  expect(video.seek.mock.calls).toEqual([[47]])
  expect(sent('study/member/create')).toEqual([])
  expect(sent('upload')).toMatchObject([{ time: 50 }])
})

test('a lesson that is played before its stash has come goes on there all the same', async () => {
  const { player, video, sent, play, settled, letGo } = await open('course_id=103&id=103003', 'vip', /stash/)
  // begin() waits for the stash while these 3 seconds pass; they must still be in the reported 50.
  await play(3)
  letGo()
  await settled()
  player.study.onPause()
  await settled()
  expect(video.seek.mock.calls).toEqual([[47]])
  expect(sent('study/member/create')).toEqual([])
  expect(sent('upload')).toMatchObject([{ time: 50 }])
})

test('who is refused the next lesson can still go to another', async () => {
  const { player, play, settled } = await open()
  await play(20)
  await player.onEnded()
  // Closes the question without an answer. The refusal has already cleared wantsNext, so leaving
  // asks for no unlock.
  player.study.exit.isAsking = false
  await player.pick(player.lessons.nodes[0]!)
  await settled()
  expect(player).toMatchObject({ lesson: { id: 101001 }, study: { exit: { isAsking: false } } })
})

test('from the lesson after a finished one the member can go back', async () => {
  const { player, play, settled } = await open()
  await play(60)
  await player.onEnded()
  await settled()
  // Read after the reload that follows an end, since pick() judges the lock of the very node it is
  // given.
  const [, finished, next] = player.lessons.nodes
  await player.pick(next!)
  await settled()
  await play(3)
  await player.pick(finished!)
  await settled()
  expect(player).toMatchObject({ lesson: { id: finished!.id }, study: { exit: { isAsking: false } } })
})

test('another lesson comes only when the study is left, and counts from nothing even without its stash', async () => {
  const { line, player, video, sent, play, settled } = await open()
  const [first, , locked] = player.lessons.nodes
  await play(7)
  await player.pick(locked!)
  expect(player.showsLocked).toBe(true)

  line.trouble = ({ path }) => (path.endsWith('study/member/leave') ? refusal(400) : undefined)
  await player.pick(first!)
  expect(player.lesson?.id).toBe(101002)
  expect(video.pause).toHaveBeenCalled()

  // Replaces the trouble above: the leave now succeeds and the stash fails. begin() then creates a
  // study, whose 2 seconds leave out the 7 of the lesson before.
  line.trouble = ({ path }) => (path.endsWith('stash') ? refusal(400) : undefined)
  await player.pick(first!)
  await settled()
  await play(2)
  player.study.onPause()
  await settled()
  expect(sent('study/member/create').map((body) => body.course_node_id)).toEqual([101002, 101001])
  expect(sent('upload').at(-1)).toMatchObject({ time: 2 })
})

test('once the session has ended, a tap on another lesson leads to the login', async () => {
  const { player, play } = await open()
  await play(7)
  ums.authService.expire()
  await player.pick(player.lessons.nodes[0]!)
  await vi.waitFor(() => expect(pages().at(-1)?.route).toBe('pages/users/login/index'))
})
