import { computed, onScopeDispose, ref, watchEffect } from 'vue'
import { onPageScroll, phone, usePage } from '@/shell'

/** `true` fades a bar in over the first 100 px of the page; a number turns it solid once that many are passed. */
export type Fade = boolean | number

/** From 0, clear, to 1, solid. */
export function barOpacity(fade: Fade, top: number): number {
  if (fade === false) return 1
  if (fade === true) return Math.min(Math.max(top, 0) / 100, 1)
  return top > fade ? 1 : 0
}

/** Above this a bar is more white than clear, and its icons turn dark. */
export const hasDarkIcons = (opacity: number) => opacity > 0.4

/** Of a colour written as rgba; any other is solid. */
export const alphaOf = (colour: string) => parseFloat(colour.split(',')[3] ?? '1')

/** What every bar does that a page draws itself. `light`: its icons are light while it is clear. */
export function useBar(height: number, fade: () => Fade, light: () => boolean) {
  const page = usePage()
  const top = ref(page.scroll?.scrollTop ?? 0)
  onPageScroll((event) => (top.value = event.top))

  const opacity = computed(() => barOpacity(fade(), top.value))
  const dark = computed(() => !light() || (fade() !== false && hasDarkIcons(opacity.value)))

  watchEffect(() => (page.barHeight = phone.statusBarHeight + height))
  watchEffect(() => (page.statusStyle = dark.value ? 'dark' : 'light'))
  onScopeDispose(() => {
    page.barHeight = 0
    page.statusStyle = 'dark'
  })
  return { opacity, dark }
}

/** Tells white lettering from dark, for a colour written as #rgb or #rrggbb. */
export function isLightColour(colour: string): boolean {
  const digits = colour.replace('#', '')
  const pairs = digits.length < 6 ? [...digits].map((digit) => digit + digit) : (digits.match(/../g) ?? [])
  const [red = 0, green = 0, blue = 0] = pairs.map((pair) => parseInt(pair, 16))
  return red * 0.3 + green * 0.6 + blue * 0.1 > 160
}
