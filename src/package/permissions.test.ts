/*
 * Expects a video pick from the camera to give an empty list when access is denied, after the
 * camera's asker has run once and thrown.
 */
import { expect, test } from 'vitest'
import { permissions } from '@/platform/permissions'
import { pick } from './permissions'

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
