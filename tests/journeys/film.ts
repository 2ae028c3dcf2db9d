/*
 * Reads the state of the top page's video and works its controls for the lesson tests; both
 * helpers wait by repeating, since playback and controls change by themselves.
 */
import type { Page } from '@playwright/test'
import { button, expect, top } from './journey'

export const film = (page: Page) =>
  top(page)
    .locator('video')
    .evaluate(({ currentTime, paused, playbackRate }: HTMLVideoElement) => ({
      currentTime,
      paused,
      playbackRate,
    }))

export const playsPast = (page: Page, seconds: number) =>
  expect.poll(async () => (await film(page)).currentTime, { timeout: 20_000 }).toBeGreaterThan(seconds)

/** The controls go by themselves; a tap on the picture brings them back. */
export async function useControl(page: Page, name: string) {
  const control = top(page).getByLabel(name, { exact: true }).or(button(page, name))
  // Controls may vanish between the look and the click, so a failed click starts the whole round
  // again.
  await expect(async () => {
    if (!(await control.isVisible())) await top(page).locator('video').click({ force: true })
    await control.click({ timeout: 2000 })
  }).toPass()
}
