/*
 * Checks which store an update is sent to, and the download that takes over when no store has it.
 * Opening addresses, the network and the installer are replaced, so the tests see only what would
 * have been opened, and in which order.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { apps } from '@/platform/apps'
import { updates } from '@/platform/updates'
import { replaceTransport } from '@/shell/http'
import { notices } from '@/shell/notices'
import { inPage } from '../../../tests/in-page'
import { checkStoreScheme, useDownload, type Offer } from './upgrade'

const offer = {
  versionName: '1.4.0',
  versionCode: 126,
  version: '1.4.0.126',
  url: 'https://publish.example/app.apk',
} as Offer
const same = { versionName: '1.4.0', versionCode: 126 }
const older = { versionName: '1.3.0', versionCode: 125 }
const extra = { name: 'Extra', key: 'extra', scheme: 'extra://', enable: true }

test.each<[string, object, string[]]>([
  ['no store is known to have it', {}, []],
  [
    'a store has an older version',
    { huawei: older, oppo: same },
    ['oppomarket://details?packagename=com.example.lumora'],
  ],
  [
    "the publisher's own store comes first",
    { huawei: same, extra: same, store_list: [extra] },
    ['extra://com.example.lumora'],
  ],
  ['a store is switched off', { extra: same, store_list: [{ ...extra, enable: false }] }, []],
])('%s', async (_, stores, opened) => {
  // Each address opens here, so the first store that qualifies ends the search and at most one
  // call is expected.
  const open = vi.spyOn(apps, 'open').mockResolvedValue()
  expect(await checkStoreScheme({ ...offer, ...stores })).toBe(opened.length > 0)
  expect(open.mock.calls.flat()).toEqual(opened)
})

test('a store that is not on the phone passes the turn on', async () => {
  // Huawei comes before Vivo in the list, so its address is the one that fails. Oppo isn't tried,
  // as the offer holds no entry for it.
  const open = vi.spyOn(apps, 'open').mockRejectedValueOnce(new Error('not installed')).mockResolvedValue()
  expect(await checkStoreScheme({ ...offer, huawei: same, vivo: same } as Offer)).toBe(true)
  expect(open).toHaveBeenCalledTimes(2)
})

test('a failed download leads back to the offer, and the next one to the installer', async () => {
  // A 404 still arrives as an answer with a body; its 'gone' must not be kept as the package.
  const answers = [new Response('gone', { status: 404 }), new Response('package')]
  onTestFinished(replaceTransport(async () => answers.shift()!))
  const openInstaller = vi.spyOn(updates, 'openInstaller').mockResolvedValue()
  // This offer names no store, so `updateApp` goes straight on to the download.
  const { updateApp, downloading, packageFile } = await inPage(() => useDownload(offer))

  await updateApp()
  expect([downloading.value, packageFile.value, notices.toast?.text]).toEqual([
    false,
    undefined,
    '下载失败，请重试',
  ])
  expect(openInstaller).not.toHaveBeenCalled()

  await updateApp()
  expect(await packageFile.value!.text()).toBe('package')
  expect(openInstaller).toHaveBeenCalledOnce()
})
