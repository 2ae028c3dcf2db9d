/*
 * Two askings start together and write to one log, whose order shows that they don't overlap.
 */
import { expect, onTestFinished, test } from 'vitest'
import { phone } from '@/shell'
import { permissions, whileAsking } from './permissions'

test('of two permissions wanted at once, the second is asked for after the first is answered', async () => {
  // Listeners are told of a question only on Android.
  phone.os = 'android'
  const heard: string[] = []
  onTestFinished(
    permissions.listen({
      request: ([name]) => heard.push(`request ${name}`),
      confirm: () => heard.push('confirm'),
      complete: ([name]) => heard.push(`complete ${name}`),
    }),
  )
  permissions.use({
    stateOf: async () => 'prompt',
    askers: {
      camera: async () => Promise.reject(new Error('refused')),
      microphone: async () => undefined,
    },
  })
  const use = async () => heard.push('use')
  // The camera's refusal rejects, and the microphone's turn must still be awaited.
  await Promise.allSettled([whileAsking('camera', use), whileAsking('microphone', use)])
  // A refusal still completes, but its `use` never runs.
  expect(heard).toEqual([
    ...['request camera', 'confirm', 'complete camera'],
    ...['request microphone', 'confirm', 'complete microphone', 'use'],
  ])
})
