/*
 * Plays the system's part in a permission request and checks what the member gets to see. The
 * mocked `permissions.listen` hands the listener's callbacks to `system`, through which the tests
 * send request, confirm and complete by hand. Notes of the overlay land in `shown`, questions
 * about the settings in `notices.dialogs`. The clock is faked, since a note waits 200 ms before it
 * appears.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { overlay } from '@/platform/layers/overlay'
import { permissions, type PermissionEvents } from '@/platform/permissions'
import { phone } from '@/shell'
import { notices } from '@/shell/notices'
import { createPermissionListener } from './permission-listener'

const camera = ['android.permission.CAMERA']
const microphone = ['android.permission.RECORD_AUDIO']
const album = ['android.permission.WRITE_EXTERNAL_STORAGE']

/**
 * Defined just while a listener is registered: the stop function from the mock empties it again.
 */
let system: PermissionEvents | undefined
let shown: string[]
let explainer: ReturnType<typeof createPermissionListener>

beforeEach(() => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  phone.os = 'android'
  notices.dialogs = []
  shown = []
  system = undefined
  vi.spyOn(permissions, 'listen').mockImplementation((events) => {
    system = events
    return () => (system = undefined)
  })
  // With nothing granted, a known permission that completes without a confirm leads to the
  // settings question, unless the Android version makes it needless.
  vi.spyOn(permissions, 'isGranted').mockReturnValue(false)
  vi.spyOn(overlay, 'show').mockImplementation(({ title, content }) => void shown.push(title, content))
  vi.spyOn(overlay, 'hide').mockImplementation(() => void (shown = []))
  explainer = createPermissionListener()
  explainer.startListener()
})

test('a note explains the permission while the system asks, and nothing follows', () => {
  system!.request(camera)
  system!.confirm()
  expect(shown).toEqual([])
  vi.advanceTimersByTime(200)
  expect(shown).toEqual(['相机权限使用说明', '将获取相机权限，用于发布动态、修改头像、扫二维码等相关功能'])
  system!.complete(camera)
  expect(shown).toEqual([])
  expect(notices.dialogs).toEqual([])
})

// `complete` clears the timer that `confirm` set, so the note doesn't appear however long the
// clock runs on.
test('an answer within 200 ms comes before the note', () => {
  system!.request(camera)
  system!.confirm()
  system!.complete(camera)
  vi.advanceTimersByTime(1000)
  expect(shown).toEqual([])
})

test.each([
  ['refused for good', camera, '开启相机权限后，才能发布动态、修改头像、扫二维码等相关功能'],
  ['needless since Android 10', album, undefined],
  ['unknown to the app', ['android.permission.NFC'], undefined],
])('without a question of the system, %s', async (_, names, text) => {
  const openSettings = vi.spyOn(permissions, 'openSettings').mockResolvedValue()
  system!.request(names)
  // No `confirm` came before, which is how the listener knows that the system didn't ask.
  system!.complete(names)
  const question = notices.dialogs[0]
  expect(question?.content).toBe(text)
  question?.answer(true)
  await vi.advanceTimersByTimeAsync(0)
  expect(openSettings).toHaveBeenCalledTimes(text ? 1 : 0)
})

// Judged by the latest request, the camera, this end would bring up the settings question, since
// only the microphone is granted.
test('a request that ends while the next has begun is judged by its own permission', () => {
  vi.mocked(permissions.isGranted).mockImplementation((name) => name === microphone[0])
  system!.request(microphone)
  system!.request(camera)
  system!.complete(microphone)
  expect(notices.dialogs).toEqual([])
  system!.confirm()
  vi.advanceTimersByTime(200)
  expect(shown[0]).toBe('相机权限使用说明')
})

test('leaving the app ends the listening only when no request is open', () => {
  // A fresh registration has completed nothing yet, so this first call leaves it in place.
  explainer.stopListener()
  expect(system).toBeDefined()
  system!.request(camera)
  system!.complete(camera)
  explainer.stopListener()
  expect(system).toBeUndefined()
})

test('other systems explain by themselves', () => {
  phone.os = 'ios'
  // The listener from `beforeEach` has filled this already; emptied, it can only be set again by
  // the new one.
  system = undefined
  createPermissionListener().startListener()
  expect(system).toBeUndefined()
})
