import { expect, test } from 'vitest'
import { barOpacity, hasDarkIcons, isLightColour, type Fade } from './bar'

test.each<[Fade, top: number, opacity: number, dark: boolean]>([
  [false, 0, 1, true],
  [true, -20, 0, false],
  [true, 40, 0.4, false],
  [true, 41, 0.41, true],
  [true, 300, 1, true],
  [0, 0, 0, false],
  [0, 1, 1, true],
  [28, 28, 0, false],
  [28, 29, 1, true],
])('a bar that fades by %s, %i px down', (fade, top, opacity, dark) => {
  expect(barOpacity(fade, top)).toBe(opacity)
  expect(hasDarkIcons(opacity)).toBe(dark)
})

test('light lettering is told from dark', () => {
  expect(['#fff', '#FFFFFF', '#F7F9F9', '#000', '#1B1E25', '#00CCC3'].map(isLightColour)).toEqual([
    true,
    true,
    true,
    false,
    false,
    false,
  ])
})
