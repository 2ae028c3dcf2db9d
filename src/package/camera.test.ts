import { expect, onTestFinished, test, vi } from 'vitest'
import { permissions } from '@/platform/permissions'
import { phone } from '@/shell'
import { pick } from './camera'

test('who has refused the camera for good is told so before filming', async () => {
  const asked: string[] = []
  permissions.use({
    stateOf: async () => 'denied',
    askers: {
      'android.permission.CAMERA': async () => {
        asked.push('camera')
        throw new Error('refused')
      },
    },
  })
  expect(await pick({ kind: 'video', from: 'camera' })).toEqual([])
  expect(asked).toEqual(['camera'])
})

test('who films for the first time reads meanwhile what the camera is for', async () => {
  phone.os = 'android'
  permissions.use({ stateOf: async () => 'prompt' })
  const confirm = vi.fn()
  onTestFinished(permissions.listen({ request() {}, confirm, complete() {} }))
  void pick({ kind: 'video', from: 'camera' })
  await vi.waitUntil(() => confirm.mock.calls.length)
})
