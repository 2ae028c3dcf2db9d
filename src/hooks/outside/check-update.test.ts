/*
 * Feeds checkUpdate a made-up manifest and watches for the upgrade page or a restart. The
 * installed app is fixed at build 125 with pages 476, so each manifest counts as newer or older
 * against these. Timers are fake, which lets the tests step through the warning's three seconds.
 */
import { beforeEach, expect, onTestFinished, test, vi, type MockInstance } from 'vitest'
import { appConfig } from '@/config/app'
import { updates } from '@/platform/updates'
import { pages, storage } from '@/shell'
import { replaceTransport } from '@/shell/http'
import { inPage } from '../../../tests/in-page'
import { checkUpdate, type LatestManifest } from './check-update'

const upgradePage = 'pages/upgrade/upgrade-popup'
/**
 * One above the installed 476, and at the publisher's own origin, which isPublished demands.
 */
const silent = { wgtVersionCode: 477, is_silently: true, wgtUrl: `${appConfig.publishBaseUrl}/477.wgt` }

/** Answers every question for the manifest with this one, and notes what it was asked. */
function publish(manifest: unknown) {
  const asked: [url: string, header: unknown][] = []
  const answer = async (url: string, { headers }: RequestInit) => {
    asked.push([url, headers])
    // Any other address is the package download, whose content doesn't matter here.
    return Response.json(url.includes('latest.json') ? manifest : { resource: 477 })
  }
  // Puts the former transport back when the test ends.
  onTestFinished(replaceTransport(answer))
  return asked
}

let restart: MockInstance

beforeEach(async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  restart = vi.spyOn(updates, 'restart').mockReturnValue()
  vi.spyOn(updates, 'installed').mockReturnValue({ build: 125, resource: 476 })
  await inPage(() => undefined)
})

// Build 124 has no update although its pages are 477, because pages count only for an equal build.
// The error page is a string, read as an empty manifest, whose missing numbers compare as false.
test.each<
  [string, LatestManifest | string, popup: boolean, { hasUpdate: boolean; offers?: true; restarts?: true }]
>([
  ['a newer app', { versionCode: 126 }, true, { hasUpdate: true, offers: true }],
  ['a newer app, found later', { versionCode: 126 }, false, { hasUpdate: true }],
  ['an app older than this one', { versionCode: 124, ...silent }, true, { hasUpdate: false }],
  ['newer pages, not silent', { versionCode: 125, ...silent, is_silently: false }, true, { hasUpdate: true }],
  ['newer pages', { versionCode: 125, ...silent }, true, { hasUpdate: true, restarts: true }],
  [
    'newer pages from somebody else',
    { versionCode: 125, ...silent, wgtUrl: 'https://elsewhere.example/477.wgt' },
    true,
    { hasUpdate: true },
  ],
  ['an error page', '<h1>502</h1>', true, { hasUpdate: false }],
])('%s', async (_, manifest, popup, { hasUpdate, offers = false, restarts = false }) => {
  publish(manifest)
  expect(await checkUpdate(popup)).toMatchObject({ hasUpdate })
  // checkUpdate doesn't await the offer or the installation. Half a second lets them finish, yet
  // is too short for the warning's wait, so a restart here came without one.
  await vi.advanceTimersByTimeAsync(500)
  expect(pages().some(({ route }) => route === upgradePage)).toBe(offers)
  expect(restart).toHaveBeenCalledTimes(restarts ? 1 : 0)
})

test('newer pages that are found while the app is used come with a warning', async () => {
  publish({ versionCode: 125, ...silent })
  await checkUpdate()
  // 2900 ms falls just short of the 3000 ms wait; the next 200 pass it.
  await vi.advanceTimersByTimeAsync(2900)
  expect(restart).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(200)
  expect(restart).toHaveBeenCalledOnce()
})

test('the publisher learns nothing of the member', async () => {
  storage.set('ums:token', { access_token: 'secret' })
  const asked = publish({ versionCode: 125, ...silent })
  await checkUpdate(true)
  await vi.advanceTimersByTimeAsync(500)
  // The manifest and the package, so the check below covers the headers of both requests.
  expect(asked).toHaveLength(2)
  expect(JSON.stringify(asked)).not.toMatch(/secret|authorization/i)
})
