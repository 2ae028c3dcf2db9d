/*
 * Puts failed reports into the module's queue with `add` and lets `thenAsk` send them, under a
 * mocked login. The tests share one queue, and each ends with it empty.
 */
import { expect, test, vi } from 'vitest'
import { ApiError } from '@/client/errors'
import { ums } from '@/ums'
import { unsentReports } from './unsent-reports'

test.each([
  { next: 7, sent: 1 },
  { next: 8, sent: 0 },
])('a report waits while nobody is logged in, and only its own member sends it: $next', async (who) => {
  const user = vi.spyOn(ums.authService, 'user', 'get').mockReturnValue(null)
  const send = vi.fn(async () => {})
  unsentReports.add('study', send, new ApiError(0), 7)
  const ask = async () => send.mock.calls.length
  expect(await unsentReports.thenAsk(ask)).toBe(0)
  user.mockReturnValue({ uid: who.next })
  expect(await unsentReports.thenAsk(ask)).toBe(who.sent)
  user.mockReturnValue({ uid: 7 })
  // Member 7's own report has been dropped on its answer, member 8's login dropped it unsent, so
  // neither goes out now.
  expect(await unsentReports.thenAsk(ask)).toBe(who.sent)
})

test('a report that finds the session ended goes out after the next login', async () => {
  vi.spyOn(ums.authService, 'user', 'get').mockReturnValue({ uid: 7 })
  // A 401 passes `mayStillArrive`, so `tryOnce` returns before its `drop`.
  const send = vi.fn(async () => {}).mockRejectedValueOnce(new ApiError(401))
  unsentReports.add('study', send, new ApiError(0), 7)
  await unsentReports.thenAsk(async () => {})
  await unsentReports.thenAsk(async () => {})
  expect(send).toHaveBeenCalledTimes(2)
})
