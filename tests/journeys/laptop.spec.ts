/*
 * Goes through the app without touch in a wide window: by dragging with the mouse, through the
 * demo panel beside the app, by Tab and Enter, and with Esc. The tests share nothing but these
 * settings.
 */
import { expect, tap, test, top } from './journey'

test.use({ hasTouch: false, viewport: { width: 1280, height: 800 } })

test('a mouse drags a row and the page as a finger does, and a drag is no tap', async ({ page, open }) => {
  await open('pages/discipline/records/index', 'plain')
  const tiles = top(page).locator('.overflow-x-auto').getByRole('button')
  const last = tiles.last()
  // Each drag pulls 320 pixels to the left and 2 down, so six bring in at most 1920 pixels of the
  // row. The moves come in four steps, as a hand would make them, and the box is measured anew
  // each time.
  for (let drags = 0; drags < 6; drags++) {
    const { x, y } = (await top(page).locator('.overflow-x-auto').boundingBox())!
    await page.mouse.move(x + 340, y + 30)
    await page.mouse.down()
    await page.mouse.move(x + 20, y + 32, { steps: 4 })
    await page.mouse.up()
  }
  await expect(last).toBeInViewport()
  // Had one of the drags counted as a tap, another tile would be the pressed one by now.
  await expect(tiles.first()).toHaveAttribute('aria-pressed', 'true')
  // The click that a key makes isn't the drag's.
  await last.press('Enter')
  await expect(last).toHaveAttribute('aria-pressed', 'true')
})

test('the panel logs in on the login page, which then leads back to what was asked for', async ({
  page,
  open,
}) => {
  await open('pages/mine/index')
  await tap(page, '充值中心')
  await expect(page).toHaveURL(/users\/login\/index$/)
  await page.getByLabel('登录为').selectOption('vip')
  await expect(page).toHaveURL(/pages\/mine\/index$/)
  await expect(top(page).getByText('苏念', { exact: true })).toBeVisible()
})

test('a class is found and opened by keyboard', async ({ page, open }) => {
  await open('pages/course/index', 'plain')
  const card = top(page).getByRole('link').filter({ hasText: '上至' }).first()
  await card.waitFor()
  const isReached = () => card.evaluate((el) => el === document.activeElement)
  // Focus is checked before each Tab, so the loop stops on the card and Enter opens it. The limit
  // of 80 ends the search if the card can't be reached; the address check then fails.
  for (let steps = 0; steps < 80 && !(await isReached()); steps++) await page.keyboard.press('Tab')
  await page.keyboard.press('Enter')
  await expect(page).toHaveURL(/course\/detail\/index/)
})

test('Esc closes a notice with one button', async ({ page, open }) => {
  await open('pages/users/sign/index?id=undefined', 'plain')
  const notice = page.getByRole('alertdialog')
  await notice.waitFor()
  await page.keyboard.press('Escape')
  await expect(notice).toBeHidden()
})
