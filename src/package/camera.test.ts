/*
 * Drives pick through both branches of filming: camera access already denied, and not yet decided.
 * The permission service is given fake states and askers, so no system dialog is needed.
 */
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

test('who films for the first time reads what the camera is for, until they are back', async () => {
  phone.os = 'android'
  permissions.use({ stateOf: async () => 'prompt' })
  const [confirm, complete] = [vi.fn(), vi.fn()]
  onTestFinished(permissions.listen({ request() {}, confirm, complete }))
  // Not awaited, because nothing is filmed here and the pick may stay open.
  void pick({ kind: 'video', from: 'camera' })
  await vi.waitUntil(() => confirm.mock.calls.length)
  expect(complete).not.toHaveBeenCalled()
  // Stands for the return to the app: film races the pick against this event, and the explanation
  // closes although no file came.
  dispatchEvent(new Event('focus'))
  await vi.waitUntil(() => complete.mock.calls.length)
})
