/*
 * Runs usePlayback against the app's own API modules and checks what the gate offers, which
 * reports go out and how leaving ends. The line between them records the calls, and its `trouble`
 * may answer a call itself or return undefined to let it through. `open` logs in, fetches the
 * video, then sets the trouble and mounts the playback in a page; a test that needs other answers
 * later swaps `line.trouble` and acts again. Requests finish in the background, so many results
 * are waited for instead of read at once.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { videoApi } from '@/api/VideoApi'
import { videoMemberApi } from '@/api/VideoMemberApi'
import { back, pages, pressBack, push } from '@/shell'
import { ums } from '@/ums'
import { inPage } from '../../../../../tests/in-page'
import { refusal, useLine, type Call } from '../../../../../tests/line'
import { member } from '../../../../../tests/studio'
import { usePlayback } from './use-playback'

const [free, tenPoints, twentyPoints] = [1, 2, 11]
const [plain, newcomer] = [1, 3]
const is = (name: string) => (call: Call) => call.path.endsWith(name)

async function open(
  id: number,
  { as = plain, newMemberGift = false, trouble = (() => {}) as ReturnType<typeof useLine>['trouble'] } = {},
) {
  const line = useLine()
  // With 0 for `as` nobody logs in, which makes a visitor.
  if (as) await ums.authService.login(member(as))
  const video = await videoApi.getVideoById(id)
  // Set only now, so that neither the login nor the fetch of the video runs into it; the first
  // verify already does.
  line.trouble = trouble
  const playback = await inPage(
    () => usePlayback({ video: () => video, newMemberGift, player: () => null, onEnd() {} }),
    'pages/video/detail/index',
  )
  // The check starts with the mount. Read any earlier, the notice would be missing simply because
  // nothing has been decided yet.
  await vi.waitFor(() => expect(playback.gate.busy).toBe(false))
  return { playback, gate: playback.gate, line, sent: (name: string) => line.calls.filter(is(name)) }
}

const bestOf = async (id: number) => (await videoApi.paymentVerify(id, false)).playList?.at(-1)?.PlayURL
const pointsLeft = async () => (await videoMemberApi.getUserDetail()).account?.points

test('a visitor is asked to log in', async () => {
  const { gate } = await open(free, { as: 0 })
  expect(gate.notice).toMatchObject({ lines: ['您还没有登录，请登录后观看'], action: 'handleLogin' })
})

test('who has never watched is registered on the way, and gets the best rendition', async () => {
  const { gate, sent } = await open(free, { as: newcomer })
  expect(sent('signin-info')).toHaveLength(1)
  expect(gate.playUrl).toBe(await bestOf(free))
})

test('a registration that never takes is tried once, and the next good answer clears its error', async () => {
  // Refuses each verify alike. The gate registers the member and asks a second time; that second
  // refusal is not caught again but becomes the error message, hence two calls and no loop.
  const trouble = (call: Call) => (is('verify')(call) ? refusal(422, '', '会员未注册') : undefined)
  const { gate, line, sent } = await open(tenPoints, { trouble })
  expect(sent('verify')).toHaveLength(2)
  expect(gate.notice).toMatchObject({ lines: ['会员未注册'], action: 'errorConfirm' })

  line.trouble = () => {}
  await gate.check()
  expect(gate.notice?.action).toBe('handleConfirm')
})

test('a registration that fails leaves the cover without a notice', async () => {
  // Without a registration verify() gives neither a result nor a refusal, so check() changes
  // nothing and the gate is never barred.
  const trouble = (call: Call) => (is('signin-info')(call) ? refusal(500) : undefined)
  const { gate } = await open(free, { as: newcomer, trouble })
  expect(gate).toMatchObject({ notice: undefined, playUrl: undefined })
})

test('two taps pay once, and the video starts', async () => {
  const { gate } = await open(tenPoints)
  // The second tap finds the charge busy and returns before it can send an order. The balance
  // proves it: 2 points are left after one payment.
  await Promise.all([gate.act('handleConfirm'), gate.act('handleConfirm')])
  expect(gate).toMatchObject({ notice: undefined, startsByItself: true, playUrl: await bestOf(tenPoints) })
  expect(await pointsLeft()).toBe(2)
})

test('a payment whose answer is lost is found by the next check', async () => {
  const { gate, line } = await open(tenPoints)
  line.trouble = async (call) => {
    if (!is('payment')(call)) return
    // Must come before the nested payment, which passes through the same line and would otherwise
    // end up here again. That payment really takes the points; the page only sees a failed fetch.
    line.trouble = () => {}
    await videoApi.paymentVideo(tenPoints)
    return new TypeError('Failed to fetch')
  }
  await gate.act('handleConfirm')
  expect(gate.playUrl).toBeDefined()
  expect(await pointsLeft()).toBe(2)
})

// Both cases leave the gate without a rendition: the refusal is caught, and `at(-1)` of an empty
// list is undefined. handleConfirm then checks again, and that brings back the notice it had put
// away.
test.each([
  ['a refusal', () => refusal(400)],
  ['an answer with nothing to play', () => Response.json({ data: { playList: [] } })],
])('after %s the price is offered again', async (_, answer) => {
  const { gate } = await open(tenPoints, { trouble: (call) => (is('payment')(call) ? answer() : undefined) })
  await gate.act('handleConfirm')
  expect(gate.notice?.action).toBe('handleConfirm')
})

test('coming back from the recharge centre checks again', async () => {
  const { gate, sent } = await open(twentyPoints)
  await gate.act(gate.notice!.action!)
  expect(pages().at(-1)?.route).toBe('pages/video/user/recharge/index')
  await back()
  // One verify comes from opening the page, the other from the return to it, as the notice still
  // offered a recharge.
  await vi.waitFor(() => expect(sent('verify')).toHaveLength(2))
})

test('a video that was paid for on a page above is not offered again', async () => {
  const { gate } = await open(tenPoints)
  await push('/pages/video/detail/index', { id: tenPoints })
  // Paid past the gate below, which can only learn of it by checking when its page shows again.
  await videoApi.paymentVideo(tenPoints)
  await back()
  await vi.waitFor(() => expect(gate).toMatchObject({ notice: undefined, playUrl: expect.any(String) }))
})

test('a gift plays whatever the code, but only if the server sends something to play', async () => {
  const { gate, line } = await open(twentyPoints, { newMemberGift: true })
  expect(gate.notice?.action).toBe('handleRecharge')

  line.trouble = () => Response.json({ data: { code: -2, playList: [{ PlayURL: 'gift.mp4' }] } })
  await gate.check()
  expect(gate).toMatchObject({ notice: undefined, playUrl: 'gift.mp4' })
})

// The last column is the status of the closing report: 0 still watching, 1 completed, 2 abandoned.
// Undefined means that the member stays, so only the report from the start, also 0, has gone out.
test.each([
  [{ watchTime: 3 }, 'close', 2],
  [{ watchTime: 3 }, 'confirm', undefined],
  [{ watchTime: 90 }, 'close', 2],
  [{ watchTime: 90 }, 'confirm', 0],
  [{ isEnd: true }, 'close', undefined],
  [{ isEnd: true }, 'confirm', 1],
] as const)('leaving at %o by the button "%s" reports status %s', async (progress, button, status) => {
  const { playback, sent } = await open(free)
  playback.playVideo()
  await vi.waitUntil(() => sent('watch-record').length)
  await pressBack()
  expect(playback.exit.isAsking).toBe(true)

  // Put in by hand, so that no test has to watch for 90 seconds.
  playback.exit.progress = progress
  playback.exit.answer(button)
  const statuses = () => sent('watch-record').map(({ body }) => body.status)
  await vi.waitFor(() => expect(statuses()).toEqual(status === undefined ? [0] : [0, status]))
})

test('a last report that was lost reaches the server before the next visit asks where to go on', async () => {
  const { playback, line, sent } = await open(free)
  playback.playVideo()
  await vi.waitUntil(() => sent('watch-record').length)
  // The report from the start went out with place 0, so 42 travels only with the last one. If that
  // were lost for good, the next visit could not seek there.
  playback.videoTimeUpdate({ currentTime: 42, duration: 60 })
  await pressBack()
  playback.exit.progress = { watchTime: 90 }
  line.trouble = (call) => (is('watch-record')(call) ? new TypeError('Failed to fetch') : undefined)
  playback.exit.answer('confirm')
  await vi.waitFor(() => expect(sent('watch-record')).toHaveLength(2))

  line.trouble = () => {}
  const video = await videoApi.getVideoById(free)
  const seek = vi.fn()
  const next = await inPage(
    () => usePlayback({ video: () => video, player: () => ({ seek, pause() {} }), onEnd() {} }),
    'pages/video/detail/index',
  )
  // The first visit has asked once already; a second question for this video must be the new
  // visit's.
  const asked = () => sent('watch-pauses').filter(({ body }) => body.video_id === free)
  await vi.waitFor(() => expect(asked().length).toBeGreaterThan(1))
  next.playVideo()
  await vi.waitFor(() => expect(seek).toHaveBeenCalledWith(42))
})

const place = { watch_time: 30, schedule_time: 42 }
const paused = () => Response.json({ data: { id: 1, start_watch_time: '2030-05-01 08:00:00', ...place } })

/**
 * Holds back the answer about the paused record until `letGo` is called. `open` still returns,
 * since the gate's `busy` does not depend on that request.
 */
async function openBeforePlaceIsKnown(answer = paused) {
  let letGo = () => {}
  const held = new Promise<void>((resolve) => (letGo = resolve))
  const trouble = (call: Call) => (is('watch-pauses')(call) ? held.then(answer) : undefined)
  return { ...(await open(free, { trouble })), letGo }
}

test.each([
  ['comes', paused, place],
  ['is refused', () => refusal(400), { watch_time: 0, schedule_time: 0 }],
])('the player waits until the paused record %s', async (_, answer, told) => {
  const { playback, sent, letGo } = await openBeforePlaceIsKnown(answer)
  // A full round trip on the same line, which gives a player that doesn't wait the time to show
  // itself.
  await pointsLeft()
  expect(playback.isPlaceKnown).toBe(false)
  letGo()
  await vi.waitUntil(() => playback.isPlaceKnown)
  playback.playVideo()
  await vi.waitFor(() => expect(sent('watch-record')).toMatchObject([{ body: told }]))
})

test('the player waits for ten seconds at most; a later record still takes the film to its place', async () => {
  // Only setTimeout is faked, for the ten seconds of patience; Date goes on as usual.
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  const { playback, sent, letGo } = await openBeforePlaceIsKnown()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(playback.isPlaceKnown).toBe(true)

  playback.playVideo()
  letGo()
  // The late record has 30 seconds against hardly any played, so it takes over the sitting. There
  // is no player here to seek, so its place shows only in a report, and each further start sends
  // one.
  await vi.waitFor(() => {
    playback.playVideo()
    expect(sent('watch-record').at(-1)!.body).toMatchObject(place)
  })
})

test('a video that has ended begins anew: its record, which may still call it paused, is not asked for', async () => {
  const { playback, gate, sent } = await open(free)
  await vi.waitUntil(() => playback.isPlaceKnown)
  playback.playVideo()
  playback.ended()
  // The answer would look up the place if it were not known yet. It stays known after the end, so
  // the count of questions remains 1.
  await gate.check()
  await pointsLeft()
  expect(sent('watch-pauses')).toHaveLength(1)
})
