/*
 * Checks the rules for fading and colour on their own first, as tables of plain values. Then it
 * mounts whole bars on a page made for the test, and reads back their inline styles and the
 * `statusStyle` they leave on that page.
 */
import { expect, onTestFinished, test } from 'vitest'
import { createApp, h, provide, type Component } from 'vue'
import { createPage, pageKey } from '@/shell/page/page'
import { barOpacity, hasDarkIcons, isLightColour, type Fade } from './bar'
import DetailNavBar from './DetailNavBar.vue'
import NavBar from './NavBar.vue'

// The rows sit on both sides of each limit, since both comparisons are strict: 40 px gives 0.4 and
// light icons, 41 px dark ones; a fade of 28 is still clear at 28.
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

// `#00CCC3` is the near case: 204 * 0.6 + 195 * 0.1 = 141.9, below the limit of 160.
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

function draw(bar: Component, props: Record<string, unknown>) {
  const page = createPage('pages/index/index', {}, {}, {})
  const el = document.createElement('div')
  const app = createApp({
    setup() {
      provide(pageKey, page)
      return () => h(bar, props)
    },
  })
  app.mount(el)
  // Disposing of a bar sets `statusStyle` back to dark, so unmounting has to wait until the
  // assertions have run.
  onTestFinished(() => app.unmount())
  return { page, styleOf: (selector: string) => el.querySelector<HTMLElement>(selector)!.style }
}

test('a bar takes the sizes and colours of its page, and the status bar follows light lettering', () => {
  const looks = { color: '#fff', backGround: '#123456', fontSize: 16, fontWeight: 400, iconSize: 20 }
  const { page, styleOf } = draw(NavBar, { title: '课程', ...looks })
  expect(styleOf('h1')).toMatchObject({ fontSize: '16px', fontWeight: '400' })
  expect(styleOf('button i').fontSize).toBe('20px')
  expect(styleOf('header > div').color).toBe('#fff')
  expect(styleOf('.inset-0').background).toBe('#123456')
  expect(page.statusStyle).toBe('light')
})

// Alpha 0.4 still counts as clear, as in `hasDarkIcons`. With `isMin` the icons are dark even at
// alpha 0.
test.each([
  [{ backgroundColor: 'rgba(255, 255, 255, 0.4)' }, 'light'],
  [{ backgroundColor: 'rgba(255, 255, 255, 0.41)' }, 'dark'],
  [{ backgroundColor: 'rgba(255, 255, 255, 0)', isMin: true }, 'dark'],
  [{}, 'light'],
])('the icons of a detail bar with %j are %s', (props, icons) => {
  expect(draw(DetailNavBar, props).page.statusStyle).toBe(icons)
})
