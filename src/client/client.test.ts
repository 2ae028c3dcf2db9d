/*
 * Pins down the edge cases of the session library's address building, stored entries and errors.
 * The tests share one storage, so it is emptied after each, and real time is restored for the
 * next.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { storage } from '@/shell'
import { ApiError, AuthError } from './errors'
import { umsStorage } from './storage'
import { buildUrl } from './url'

afterEach(() => {
  vi.useRealTimers()
  storage.clear()
})

test.each([
  ['a/b', undefined, 'https://studio.example/api/a/b'],
  ['/a/b', { none: undefined }, 'https://studio.example/api/a/b'],
  ['a?b=1', { c: '& =', d: [1, 2] }, 'https://studio.example/api/a?b=1&c=%26%20%3D&d%5B%5D=1&d%5B%5D=2'],
  ['http://other.example/a', { b: 0 }, 'http://other.example/a?b=0'],
])('the address of %s with %j', (path, params, url) => {
  expect(buildUrl(path, 'https://studio.example/api', params)).toBe(url)
  // A slash at the end of the base changes nothing.
  expect(buildUrl(path, 'https://studio.example/api/', params)).toBe(url)
})

test('an entry is gone once its time is over', () => {
  vi.useFakeTimers()
  // 60 is in seconds: the entry is still there at 60,000 ms and gone one later. Being falsy, 0 and
  // false also show that a stored value isn't mistaken for a missing one.
  umsStorage.setSync('short', 0, 60)
  umsStorage.setSync('long', false)
  vi.advanceTimersByTime(60_000)
  expect(umsStorage.getSync('short', 1)).toBe(0)
  vi.advanceTimersByTime(1)
  expect([umsStorage.getSync('short', 1), umsStorage.getSync('long')]).toEqual([1, false])
  expect(umsStorage.keysSync()).toEqual(['long'])
})

test('each prefix clears only its own entries', async () => {
  storage.set('push_client_id', 'p')
  await umsStorage.set('a', 1)
  // "umsother" begins with "ums" too, yet must survive the clearing of "ums".
  await umsStorage.namespace('umsother').set('a', 2)
  await umsStorage.clear()
  expect(storage.keys().sort()).toEqual(['push_client_id', 'umsother:a'])
  expect(() => umsStorage.namespace('ums')).toThrow('conflicts')
})

test('what the server adds to a refusal can be read, and changes nothing of the error itself', () => {
  // `statusCode` and `isServerError` clash with the error's own members and must lose to the
  // status 400; the empty message gives way to the default words.
  const body = { code: 'invalid_grant', message: '', statusCode: 500, isServerError: true, limit_at: 'soon' }
  const error = new ApiError(400, body)
  expect([error.message, error.isBusiness, error.isServerError]).toEqual(['请求失败', true, false])
  expect(error.limit_at).toBe('soon')
  expect(AuthError.fromApiError(error).isCredentialsInvalid).toBe(true)
})
