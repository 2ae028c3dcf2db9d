/*
 * Plays the short-video page in a browser and judges it by three things: the box of the video, the
 * slider's aria values and the text the page writes into `.events`. Two tests run once for each of
 * two viewports, a wide one and a narrow upright one, and both go through `openFullScreen` before
 * they measure the turned phone. The last test stands outside that loop and follows the play,
 * pause and end events across a change of page.
 */
import { expect, test, type Locator, type Page } from '@playwright/test'

/** Nothing covers the middle of it. */
const isOnTop = (part: Locator) =>
  part.evaluate((el: HTMLElement) => {
    const { left, top, width, height } = el.getBoundingClientRect()
    // `elementFromPoint` passes over elements with `pointer-events: none`, so a part that lets
    // taps through would be missed even when it lies on top. Emptying the inline value afterwards
    // gives the stylesheet its say again.
    el.style.pointerEvents = 'auto'
    const hit = document.elementFromPoint(left + width / 2, top + height / 2)
    el.style.pointerEvents = ''
    // True for the part itself or something inside it. A middle outside the viewport hits null,
    // which gives false.
    return el.contains(hit)
  })

const middle = async (part: Locator) => {
  const box = (await part.boundingBox())!
  return { x: box.x + box.width / 2, y: box.y + box.height / 2 }
}

/** The phone in its frame takes a moment to turn. */
async function openFullScreen(page: Page) {
  await page.getByLabel('全屏', { exact: true }).click()
  // A box measured halfway through the turn would be neither the old place nor the new one.
  await page.waitForFunction(() => document.getAnimations().length === 0)
}

for (const [place, viewport] of [
  ['on a laptop', { width: 1280, height: 900 }],
  ['on a phone that can’t turn', { width: 390, height: 844 }],
] as const) {
  test.describe(place, () => {
    test.use({ viewport })

    test.beforeEach(async ({ page }) => {
      await page.goto('#/pages/shortvideo/node/index')
      await expect(page.getByRole('slider')).toHaveAttribute('aria-valuemax', '24')
    })

    test('a video fills the turned phone, under all that speaks to the member', async ({ page }) => {
      const video = page.locator('video')
      const before = await video.boundingBox()
      await openFullScreen(page)
      expect(await video.boundingBox()).toEqual(await page.locator('.stage').boundingBox())

      await page.getByText('倍速', { exact: true }).click()
      const toast = page.getByText('倍速 1.5')
      await expect.poll(() => isOnTop(toast)).toBe(true)

      await page.getByText('结束', { exact: true }).click()
      await page.getByText('确定').click()
      await expect(page.locator('.events')).toContainText('answer true')

      // The phone's back closes the latest first: the popup, then full screen, then the page.
      await page.getByText('目录').click()
      await expect(page.getByText('第二节')).toBeVisible()
      await page.goBack()
      await expect(page.getByText('第二节')).toBeHidden()
      await page.goBack()
      await expect.poll(() => video.boundingBox()).toEqual(before)
      await expect(page.locator('.events')).toHaveText('full true, answer true, full false')
    })

    test('the slider follows the finger on the turned phone', async ({ page }) => {
      await openFullScreen(page)
      const slider = page.getByRole('slider')
      const knob = slider.locator('i')
      const from = await middle(knob)
      // The middle of the slider is half of its 24, hence the 12 expected below of both the slider
      // and the video.
      const to = await middle(slider)
      await page.mouse.move(from.x, from.y)
      await page.mouse.down()
      await page.mouse.move(to.x, to.y, { steps: 4 })
      const held = await middle(knob)
      // Measured across both axes, so it holds whichever way the slider lies on the screen.
      expect(Math.hypot(held.x - to.x, held.y - to.y)).toBeLessThan(3)
      await expect(slider).toHaveAttribute('aria-valuenow', '12')
      await page.mouse.up()
      await expect
        .poll(() => page.locator('video').evaluate((el: HTMLVideoElement) => el.currentTime))
        .toBeCloseTo(12, 0)
    })
  })
}

test('one end for each play through, and none of it unseen', async ({ page }) => {
  await page.goto('#/pages/shortvideo/node/index')
  const video = page.locator('video')
  const events = page.locator('.events')
  await page.getByLabel('播放', { exact: true }).first().click()
  await expect(events).toHaveText('play')
  await page.evaluate(() => window.shell.push('/pages/course/index'))
  await expect(events).toHaveText('play, pause')
  await page.goBack()
  await video.evaluate((el: HTMLVideoElement) => {
    // Half a second before the end at 24, so this play through soon ends by itself.
    el.currentTime = 23.5
    return el.play()
  })
  await expect(events).toHaveText('play, pause, play, ended')
})
