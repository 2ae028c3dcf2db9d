/*
 * Checks that entries the browser's store won't take can still be read, listed and cleared by the
 * same rules.
 */
import { expect, test, vi } from 'vitest'

const refuse = () => {
  throw new DOMException('', 'QuotaExceededError')
}

test.each([
  ['full', () => vi.spyOn(Storage.prototype, 'setItem').mockImplementation(refuse)],
  ['forbidden', () => vi.spyOn(window, 'localStorage', 'get').mockImplementation(refuse)],
])('works on while the app runs where the browser’s store is %s', async (_, spoil) => {
  localStorage.setItem('lumora/remark', '"old"')
  spoil()
  // `storage.ts` reads `localStorage` once, as it is imported, so only a fresh copy meets the
  // forbidden store.
  vi.resetModules()
  const { storage } = await import('./storage')
  storage.set('remark', 'new')
  storage.set('push_client_id', 'phone')
  expect(storage.get('remark')).toBe('new')
  storage.clearMember()
  expect(storage.keys()).toEqual(['push_client_id'])
})
