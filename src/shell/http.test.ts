import { expect, test } from 'vitest'
import { watch } from 'vue'
import { networkType } from './http'

test('tells pages that watch it when the network goes and comes back', () => {
  const heard: string[] = []
  const stop = watch(networkType, (now) => void heard.push(now), { flush: 'sync' })
  for (const event of ['offline', 'online']) dispatchEvent(new Event(event))
  stop()
  expect(heard).toEqual(['none', 'wifi'])
})
