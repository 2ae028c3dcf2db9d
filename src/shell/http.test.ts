/*
 * Checks when the network counts as gone and how long an upload may last, with the window's own
 * events and a transport in memory. Offline state and transport belong to the module and outlast a
 * test, so each test puts back what it changed.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { watch } from 'vue'
import { appConfig } from '@/config/app'
import { wait } from '@/utils/wait'
import { networkType, replaceTransport, request } from './http'

test('tells pages that watch it when the network goes and comes back', () => {
  onTestFinished(() => void (appConfig.isLocalStudio = true))
  appConfig.isLocalStudio = false
  const heard: string[] = []
  // Both events fire in one tick: a batched watcher would find the value unchanged and hear
  // nothing.
  const stop = watch(networkType, (now) => void heard.push(now), { flush: 'sync' })
  for (const event of ['offline', 'online']) dispatchEvent(new Event(event))
  stop()
  expect(heard).toEqual(['none', 'wifi'])
})

test.each([
  ['localhost', 'wifi'],
  ['second.localhost', 'wifi'],
  ['192.168.1.20', 'none'],
])('without any network, the local studio at %s leaves the phone with: %s', (hostname, left) => {
  vi.stubGlobal('location', { hostname })
  onTestFinished(() => void vi.unstubAllGlobals())
  onTestFinished(() => void dispatchEvent(new Event('online')))
  dispatchEvent(new Event('offline'))
  expect(networkType()).toBe(left)
})

test('an upload may take its time while it moves', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  onTestFinished(
    replaceTransport(async (_url, { signal }, onProgress) => {
      // Four steps of 50 s make 200 s, well over the 60 s limit, but each report renews it.
      for (let percent = 25; percent <= 100; percent += 25) {
        await wait(50_000)
        signal!.throwIfAborted()
        onProgress?.(percent)
      }
      return Response.json('here')
    }),
  )
  // Only a form gets the callback that renews the limit.
  const answer = request({ url: '/upload', method: 'POST', data: new FormData() })
  await vi.advanceTimersByTimeAsync(200_000)
  expect(await answer).toMatchObject({ statusCode: 200, data: 'here' })
})
