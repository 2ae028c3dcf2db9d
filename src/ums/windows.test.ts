/*
 * Plays two windows of one browser: a second copy of the app is loaded beside the first, both talk
 * to the same `line`, and what they have in common is the store. The fake clock then carries the
 * 600 second tokens to their end, and the tests look at who renews and whose session survives.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { storage } from '@/shell'
import { isRefresh, refusal, useLine } from '../../tests/line'
import { member } from '../../tests/studio'
import { ums } from '.'

const detail = { url: 'platform/member/member/detail' }

let line: ReturnType<typeof useLine>

beforeEach(async () => {
  // Comes before the login, so that the login already goes by the clock that the tests move.
  vi.useFakeTimers()
  line = useLine({ tokenLifetime: 600 })
  await ums.authService.login(member(1))
})

/** The same app once more, which shares nothing with the first but the browser's store. */
async function openWindow(): Promise<typeof ums> {
  // The next imports run the modules anew, while the `ums` imported above keeps its own state. The
  // new copy of the transport has to be replaced too.
  vi.resetModules()
  const { replaceTransport } = await import('@/shell/http')
  onTestFinished(replaceTransport(line.send))
  return (await import('.')).ums
}

test('a token is renewed for all windows of a browser at once', async () => {
  const other = await openWindow()
  await vi.advanceTimersByTimeAsync(600_000)
  line.calls = []
  expect(await other.request(detail)).toMatchObject({ id: 1 })
  expect(await ums.request(detail)).toMatchObject({ id: 1 })
  expect(line.calls.filter(isRefresh)).toHaveLength(1)
})

test('a session that ends takes no other along that has begun in another window', async () => {
  const other = await openWindow()
  await vi.advanceTimersByTimeAsync(1000)
  await other.authService.login(member(2))
  ums.authService.setUser({ nickname: 'of the first' })
  line.trouble = (call) => (isRefresh(call) ? refusal(401) : undefined)
  // With the second before, 600 in all: the first window's token is at its end, the login in the
  // other window a second short of it.
  await vi.advanceTimersByTimeAsync(599_000)
  await ums.request(detail).catch(() => {})
  expect(ums.tokenService.exists()).toBe(false)
  expect(storage.get('ums:user')).toMatchObject({ uid: 2, nickname: '苏念' })
  expect(storage.get('ums:token')).toBeTruthy()
})
