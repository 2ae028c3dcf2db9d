/*
 * Drives the player and its studies with a fake sound, a fake server and faked timers, so that
 * twenty minutes of listening pass at once. A test opens a player, taps its controls or lets the
 * sound act by itself as a phone would, moves the clock on, and then checks the calls that reached
 * the server and the player's state. The timers must be faked before the sound is made, because
 * its ticks are an interval on that clock.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { effectScope } from 'vue'
import type { AudioEvent, AudioPlayer } from '@/platform/audio'
import { ApiError } from '@/client/errors'
import { positionText, useAudioPlayer } from './use-audio-player'

beforeEach(() => {
  vi.useFakeTimers()
  // Vitest runs a function returned from beforeEach once the test is over.
  return () => vi.useRealTimers()
})

/**
 * The async variant also lets promises settle between timers, which the server's answers and the
 * sound's events need.
 */
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)
/**
 * Passes an instanceof check for ApiError, but its constructor never ran, so it carries no status
 * from there.
 */
const lost = () => Promise.reject(Object.create(ApiError.prototype))

/** A sound of 600 seconds that runs with the faked clock. */
function fakeSound() {
  const events = new EventTarget()
  let source = ''
  // Events arrive after the calling code has finished, so a handler sees the sound's new state and
  // not the one before the change.
  const tell = (event: AudioEvent) => queueMicrotask(() => events.dispatchEvent(new Event(event)))
  const sound = {
    get src() {
      return source
    },
    set src(url) {
      source = url
      // A new address silences the sound without a pause event, so the player still counts as
      // playing and load has to start the sound again.
      sound.isPlaying = false
    },
    currentTime: 0,
    duration: 600,
    isPlaying: false,
    tell,
    play() {
      // Only a real change is told: a second play() on a running sound fires nothing.
      if (!sound.isPlaying) tell('play')
      sound.isPlaying = true
    },
    pause() {
      if (sound.isPlaying) tell('pause')
      sound.isPlaying = false
    },
    stop() {},
    seek: (seconds: number) => void (sound.currentTime = seconds),
    destroy: () => sound.pause(),
    on(event: AudioEvent, fn: () => void) {
      events.addEventListener(event, fn)
      return () => events.removeEventListener(event, fn)
    },
  }
  // One tick is one second heard. The tick that reaches 600 tells timeupdate first and ended after
  // it, so the player knows the last position when the track ends.
  setInterval(() => {
    if (!sound.isPlaying) return
    sound.currentTime++
    tell('timeupdate')
    sound.isPlaying = sound.currentTime < sound.duration
    if (!sound.isPlaying) tell('ended')
  }, 1000)
  return sound satisfies AudioPlayer
}

type Call = 'stash' | 'open' | 'upload' | 'leave' | 'leavePractice'

/** The player of audio 5, against a server whose calls are written down. */
async function open(answers: Partial<Record<Call, () => unknown>> = {}) {
  const sent: [call: string, body: Record<string, unknown>][] = []
  let studies = 0
  const server = {
    stash: () => ({}),
    open: () => ({ practice_id: ++studies, study_key: `key${studies}` }),
    upload: () => ({}),
    leave: () => ({}),
    leavePractice: () => ({}),
    ...answers,
  }
  // A call is written down before its answer is made, so late and failed calls are in the record
  // too.
  const calls = Object.entries(server).map(([name, answer]) => [
    name,
    async (body: never) => {
      sent.push([name, body])
      return answer()
    },
  ])
  const config = async () => ({ practice_push_time: 1, study_complete_rate: 80 })
  const sound = fakeSound()
  // The player cleans up in onScopeDispose, so it needs a scope; stopping that scope is what
  // closing the page amounts to here.
  const scope = effectScope()
  const player = scope.run(() =>
    useAudioPlayer(sound, { audioId: 5, api: { ...Object.fromEntries(calls), config } }),
  )!
  onTestFinished(() => scope.stop())
  player.load({ PlayURL: 'rain.mp3', Duration: '600.4' })
  // Not awaited, as a test may hold the stash back. Answers given at once are in after pass(0).
  void player.resume()
  await pass(0)
  return {
    player,
    sound,
    // Leaves out the stash and the uploads, so that tests can compare just how studies are opened
    // and left.
    order: () => sent.map(([name]) => name).filter((name) => name !== 'stash' && name !== 'upload'),
    bodies: (call: Call) => sent.filter(([name]) => name === call).map(([, body]) => body),
    async closePage() {
      scope.stop()
      await pass(0)
    },
  }
}

/** An answer that comes after so many seconds. */
const late = (seconds: number, answer: object) => () =>
  new Promise((done) => setTimeout(done, seconds * 1000, answer))
const stashed = { practice_id: 7, study_key: 'old', time: 300, schedule_time: 125 }

test('it uploads every ten seconds and at a pause, the phone’s too, and counts no silence', async () => {
  const { player, sound, bodies } = await open()
  player.play()
  await pass(12)
  // Goes past the player, which learns of this pause only through the event. It uploads at 12 s,
  // and the 60 s of silence add nothing to the 15 of the last upload.
  sound.pause()
  await pass(60)
  player.play()
  await pass(3)
  sound.tell('error')
  await pass(60)
  expect(bodies('upload').map(({ time, study_key }) => [time, study_key])).toEqual([
    [10, 'key1'],
    [12, 'key1'],
    [15, 'key1'],
  ])
  expect(player.state).toMatchObject({ position: 15, isPlaying: false })
})

test('a tap before the stash has come plays at once, and goes on from there without a new study', async () => {
  // The first request for the stash fails and the second takes a second to answer, so play() comes
  // before either has helped.
  const answers = [() => Promise.reject(new ApiError(502)), late(1, stashed)]
  const { player, bodies, order, closePage } = await open({ stash: () => answers.shift()!() })
  player.play()
  await pass(3)
  expect(player.state).toMatchObject({ position: 125, isPlaying: true })
  await pass(5)
  player.listening.settle()
  await closePage()
  // No open is sent, because the stashed study is taken up instead.
  expect(order()).toEqual(['leave', 'leavePractice'])
  // The time is the stashed 300 s plus 3 heard before the jump and 5 after it; the place in the
  // track is 125 + 5 = 130.
  expect(bodies('leave')).toEqual([
    { course_id: 5, practice_id: 7, study_key: 'old', time: 308, schedule_time: 130, is_settle: true },
  ])
})

test('when the right to hear it ends, the study is left as it stands', async () => {
  const { player, order, bodies, closePage } = await open()
  player.play()
  await pass(7)
  player.stop()
  // After stop() the player is no longer open, so this tap only waits and must not open a second
  // study.
  player.play()
  await closePage()
  expect(order()).toEqual(['open', 'leave', 'leavePractice'])
  expect(bodies('leave')).toMatchObject([{ study_key: 'key1', time: 7, schedule_time: 7 }])
})

test('with the loop on, each time through the track is a study of its own', async () => {
  const { player, sound, bodies, order } = await open({ leave: late(2, {}) })
  player.play()
  await pass(600)
  // A second ended within the same second is dropped by the throttle; otherwise the new round
  // would be finished at once.
  sound.tell('ended')
  await pass(10)
  expect(order()).toEqual(['open', 'leave', 'open', 'leavePractice'])
  expect(bodies('leave')).toMatchObject([{ study_key: 'key1', time: 600, schedule_time: 600 }])
  // The leave took 2 of these 10 seconds, yet all ten count for the second study.
  expect(bodies('upload').at(-1)).toMatchObject({ study_key: 'key2', time: 10 })
  expect(player.state).toMatchObject({ position: 10, isPlaying: true })
})

test('with the loop off it stops at the end, and the next play is another study', async () => {
  const { player, bodies, closePage } = await open()
  player.state.loops = false
  player.play()
  // The track ends at 600 s and the remaining 100 pass in silence, so neither study may count
  // them.
  await pass(700)
  expect(player.state).toMatchObject({ position: 0, isPlaying: false })
  expect(player.listening.isOpen()).toBe(false)
  player.play()
  await pass(4)
  await closePage()
  expect(bodies('leave')).toMatchObject([
    { practice_id: 1, study_key: 'key1', time: 600, schedule_time: 600 },
    { practice_id: 2, study_key: 'key2', time: 4, schedule_time: 4 },
  ])
})

test.each([
  { from: 584, skip: 'forward', to: 599 },
  { from: 585, skip: 'forward', to: 0 },
  { from: 100, skip: 'forward', to: 115 },
  { from: 10, skip: 'back', to: 0 },
  { from: 100, skip: 'back', to: 85 },
] as const)('two quick taps $skip at $from s lead to $to s', async ({ from, skip, to }) => {
  // The second tap falls within the throttle's second and is ignored: 584 + 15 gives 599, 585 + 15
  // reaches the end and wraps to 0, and 10 - 15 is held at 0.
  const { player, sound } = await open()
  player.moveTo(from)
  player[skip]()
  player[skip]()
  expect([player.state.position, sound.currentTime]).toEqual([to, to])
})

test.each([
  { plays: true, loops: true, calls: ['open', 'leave', 'open', 'leavePractice'] },
  { plays: true, loops: false, calls: ['open', 'leave', 'leavePractice'] },
  { plays: false, loops: true, calls: ['open'] },
  { plays: false, loops: false, calls: [] },
])('a skip to the end leaves only an open study: $plays, loop $loops', async ({ plays, loops, calls }) => {
  const { player, order } = await open()
  player.state.loops = loops
  if (plays) player.play()
  // From 590 or, after a second of play, 591, fifteen more seconds pass the end at 600. If nothing
  // was playing, the loop starts a first study, which has nothing before it to leave.
  player.moveTo(590)
  await pass(1)
  player.forward()
  await pass(1)
  expect(order()).toEqual(calls)
  expect(player.state.isPlaying).toBe(loops)
})

test('a study that is still being opened is opened once, and left when the page has gone', async () => {
  const { player, order, closePage } = await open({ open: late(3, { practice_id: 7, study_key: 'late' }) })
  player.play()
  // The opening is still unanswered here, so the second play must not ask for another.
  player.pause()
  player.play()
  await closePage()
  await pass(3)
  expect(order()).toEqual(['open', 'leave', 'leavePractice'])
})

test('after a failed opening the next play asks again', async () => {
  const { player, order, bodies } = await open({ open: lost })
  player.play()
  await pass(1)
  player.pause()
  player.play()
  await pass(1)
  expect(order()).toEqual(['open', 'open'])
  // Without an opened study the upload goes out with no key; toEqual treats an undefined study_key
  // as absent.
  expect(bodies('upload')[0]).toEqual({ time: 1, schedule_time: 1 })
  expect(player.state).toMatchObject({ position: 2, isPlaying: true })
})

test('a leave that got no answer is sent again with the page’s end', async () => {
  const { player, bodies, closePage } = await open({ leave: lost })
  player.state.loops = false
  player.play()
  await pass(601)
  await closePage()
  const leave = { study_key: 'key1', time: 600, schedule_time: 600 }
  // The lengths must match too, so this allows exactly one repeat, with unchanged totals.
  expect(bodies('leave')).toMatchObject([leave, leave])
})

test('a sound that is fetched anew while it plays, plays on', async () => {
  const { player, sound } = await open()
  player.play()
  await pass(7)
  sound.tell('error')
  await pass(1)
  player.play()
  // Loading stops the sound just started, and the player has to start it again. 7 s before the
  // error and 5 s after make 12.
  player.load({ PlayURL: 'rain.mp3?again', Duration: '600' })
  await pass(5)
  expect([player.state.isPlaying, sound.isPlaying, player.listening.progress().watchTime]).toEqual([
    true,
    true,
    12,
  ])
})

test.each([
  [true, 0],
  [false, 0],
  [true, 400],
  [false, 400],
])(
  'after a leave whose answer was lost, or that was refused, the next round counts: loop %s, status %d',
  async (loops, status) => {
    const answers = [() => Promise.reject(new ApiError(status))]
    // Only the first leave fails; once the list is empty, each further one is answered with {}.
    const { player, bodies, closePage } = await open({ leave: () => answers.shift()?.() ?? {} })
    player.state.loops = loops
    player.play()
    await pass(600)
    player.play()
    await pass(20)
    await closePage()
    expect(bodies('leave').at(-1)).toMatchObject({ study_key: 'key2', time: 20, schedule_time: 20 })
  },
)

test('rounds whose leave gets no answer are reported as one study when the page closes, and not before', async () => {
  const { player, bodies, closePage } = await open({ leave: () => Promise.reject(new ApiError(0)) })
  player.play()
  // Two full rounds and 50 s of a third: 600 + 600 + 50 = 1250. The uploads stop at 590, before
  // the first round ends.
  await pass(1250)
  expect(bodies('upload').at(-1)).toMatchObject({ time: 590 })
  await closePage()
  await pass(2)
  expect(bodies('leave').at(-1)).toMatchObject({ study_key: 'key1', time: 1250 })
})

test('a leave that was lost isn’t sent again once its member has logged out: their next login takes the study up', async () => {
  const { player, bodies } = await open({ leave: () => Promise.reject(new ApiError(0)) })
  player.play()
  await pass(600)
  // Logging out holds the study, so the failed leave stays the only one.
  player.reset()
  await pass(10)
  expect(bodies('leave')).toHaveLength(1)
})

test('the position is told in minutes, however many', () => {
  // 3725 s are 62 full minutes and 5 s; fractions are cut off and negatives become 0.
  expect([-1, 9.9, 3725].map(positionText)).toEqual(['00:00', '00:09', '62:05'])
})
