/*
 * Mounts the wheel without a sheet and records each value it reports, to fix when a choice counts.
 */
import { expect, test } from 'vitest'
import { createApp } from 'vue'
import Wheel from './Wheel.vue'

test('a tapped row counts at once; while its sheet closes, a wheel that still turns chooses no more', () => {
  const told: string[] = []
  const options = ['甲', '乙', '丙'].map((text) => ({ text, value: text }))
  const el = document.createElement('div')
  const app = createApp(Wheel, {
    label: '组',
    options,
    modelValue: '甲',
    'onUpdate:modelValue': (value: string) => told.push(value),
  })
  app.mount(el)

  const wheel = el.querySelector('ul')!
  wheel.querySelectorAll('li')[1]!.click()
  expect(told).toEqual(['乙'])

  app.unmount()
  // Scrolling after the unmount plays the wheel that still turns; the record must not grow.
  wheel.scrollTop = 88
  wheel.dispatchEvent(new Event('scroll'))
  expect(told).toEqual(['乙'])
})
