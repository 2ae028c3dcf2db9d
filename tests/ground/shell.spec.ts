/*
 * Drives the real shell in a browser, by calls on `window.shell` and by taps, keys and swipes, and
 * checks the page stack, the address, the focus and the order of life-cycle notes. The test ground
 * puts the shell, a log and a switch for late page code on `window`. Pages are told apart by the
 * name in their query, since one route may be open several times. Tests begin at the home page,
 * and those that check the log empty it first.
 */
import { expect, test, type Page } from '@playwright/test'

type Shell = typeof import('@/shell')
/**
 * Has to match what the ground's main module assigns to `window`; the functions handed to
 * `evaluate` are checked against it.
 */
declare global {
  interface Window {
    shell: Shell
    log: string[]
    navigationIdle: () => Promise<void>
    arrival: { next(arrives: boolean): void }
  }
}

const view = (page: Page, name: string) => page.locator(`[data-name="${name}"]`)
/**
 * `evaluate` passes on a single argument, so address and query travel as a pair. The promise of
 * the shell is awaited, and a push that fails in the page fails here too.
 */
const push = (page: Page, address: string, query?: Record<string, unknown>) =>
  page.evaluate(([a, q]) => window.shell.push(a as string, q as Record<string, unknown>), [
    address,
    query,
  ] as const)
/**
 * From the bottom of the stack to the top. A page opened without a name goes by its route.
 */
const routes = (page: Page) =>
  page.evaluate(() => window.shell.pages().map((open) => open.query.name ?? open.route))
/**
 * Reading empties the log, so each check sees only what was noted since the last one.
 */
const log = (page: Page) => page.evaluate(() => window.log.splice(0))

test.beforeEach(async ({ page }) => {
  await page.goto('')
  // The first to come waits while the server translates the shell.
  await view(page, 'pages/index/index').waitFor()
})

test('one route stands twice, each with its own state, and covered pages live on', async ({ page }) => {
  await push(page, '/pages/course/index', { name: 'a' })
  // Covered pages stay in the document with scroll boxes of their own, so the box is found by the
  // page inside it.
  const scrolled = page.locator('.page-scroll', { has: view(page, 'a') })
  await scrolled.evaluate((box) => box.scrollTo(0, 700))
  await push(page, '/pages/course/index', { name: 'b' })
  // Read while a is covered. The poll after the return waits for the count to pass this value.
  const before = Number(await view(page, 'a').locator('.count').textContent())
  // Sent while a is hidden: its text after the return shows that covered pages hear events as
  // well.
  await page.evaluate(() => window.shell.events.emit('login', 'Lin'))
  await expect(view(page, 'b').locator('.member')).toHaveText('Lin')
  await expect(view(page, 'a')).toBeHidden()
  await page.goBack()
  await expect(view(page, 'a').locator('.member')).toHaveText('Lin')
  await expect
    .poll(async () => Number(await view(page, 'a').locator('.count').textContent()))
    .toBeGreaterThan(before)
  expect(await scrolled.evaluate((box) => box.scrollTop)).toBe(700)
})

test('pages learn of each other in a fixed order', async ({ page }) => {
  await log(page)
  await push(page, '/pages/course/index', { name: 'a' })
  // The new page is set up before the old one hides, and shows only after that.
  expect(await log(page)).toEqual(['a set-up', 'pages/index/index hide', 'a first show'])
  await page.evaluate(() => window.shell.back())
  expect(await log(page)).toEqual(['a unload', 'pages/index/index show'])
})

test('a page refuses every kind of back, asks, and leaves later', async ({ page }) => {
  await push(page, '/pages/course/index', { name: 'a' })
  // The ground has no file for this route. The stack checked below must hold no trace of the
  // attempt.
  await push(page, '/pages/users/user_setting/index').catch(() => undefined)
  await push(page, '/pages/course/detail/index', { name: 'b', guard: 'yes' })
  const address = page.url()
  // The system's back is tried first and once more at the end, to see that it is still caught
  // after refusals of the other kinds. The `void` in the page drops the shell's promise, so that
  // `evaluate` returns and the dialog can be answered.
  for (const [press, from] of [
    [() => page.goBack(), 'system'],
    [() => page.evaluate(() => void window.shell.back()), 'code'],
    [() => page.evaluate(() => void window.shell.pressBack('bar')), 'bar'],
    [() => page.goBack(), 'system'],
  ] as const) {
    await press()
    await expect(page.getByRole('alertdialog')).toContainText(`${from}?`)
    // A browser's back can't be cancelled, so the shell has to restore the address of a page that
    // stays.
    await expect(page).toHaveURL(address)
    await page.getByText('留下').click()
    await expect(page.getByRole('alertdialog')).toBeHidden()
  }
  expect(await routes(page)).toEqual(['pages/index/index', 'a', 'b'])
  await page.goBack()
  await page.getByText('离开').click()
  await expect(page).toHaveURL(/name=a$/)
  expect(await routes(page)).toEqual(['pages/index/index', 'a'])
})

test('the phone closes an open dialog without an answer; a relaunch asks nobody', async ({ page }) => {
  await push(page, '/pages/course/index', { name: 'a', guard: 'yes' })
  // Not awaited yet: the promise settles only when the dialog closes, which the back below brings
  // about.
  const answer = page.evaluate(() => window.shell.dialog({ content: '确定吗' }))
  await expect(page.getByRole('alertdialog')).toBeVisible()
  await page.goBack()
  expect(await answer).toBeUndefined()
  // Back was used up by the dialog. The guarded page under it is still open and was not asked.
  expect(await routes(page)).toHaveLength(2)
  // Nobody answers a dialog from here on, so a question from the guard would keep the old stack in
  // place.
  await page.evaluate(() => window.shell.relaunch('/pages/users/login/index'))
  expect(await routes(page)).toEqual(['pages/users/login/index'])
  await expect(page).toHaveURL(/login\/index$/)
})

test('a payment hides the page, its caller carries on, then the page shows once', async ({ page }) => {
  await push(page, '/pages/course/index', { name: 'a' })
  await log(page)
  await view(page, 'a').getByText('支付').click()
  // The tap only starts the payment. The length is polled directly because the `log` helper would
  // empty the list between tries.
  await expect.poll(() => page.evaluate(() => window.log.length)).toBe(4)
  expect(await log(page)).toEqual(['a hide', 'a pays', 'a carries on', 'a show'])

  // This one leaves as soon as its payment is through: b must unload without showing again, and a
  // shows in its stead.
  await push(page, '/pages/course/index', { name: 'b', leave: 1 })
  await log(page)
  await view(page, 'b').getByText('支付').click()
  await expect.poll(() => page.evaluate(() => window.log.at(-1))).toBe('a show')
  expect(await log(page)).toEqual(['b hide', 'b pays', 'b carries on', 'b unload', 'a show'])
})

test('what can’t be opened fails for the caller, and tabs are switched to', async ({ page }) => {
  // Both outcomes become plain text in the page, so an address that opens by mistake shows up as
  // "opened" in the failed check.
  const failure = (address: string) =>
    page.evaluate(
      (a) =>
        window.shell.push(a).then(
          () => 'opened',
          (error: Error) => error.message,
        ),
      address,
    )
  expect(await failure('/pages/mine/index')).toContain('tab')
  expect(await failure('/pages/nowhere')).toContain('no such page')
  await page.evaluate(() => window.shell.switchTab('/pages/mine/index'))
  await expect(page).toHaveURL(/mine\/index$/)
  await expect(page.getByRole('button', { name: '我的' }).last()).toHaveAttribute('aria-current', 'page')
  // A page in the place of a tab, and back past the bottom.
  await page.evaluate(() => window.shell.replace('/pages/course/index?name=a'))
  expect(await routes(page)).toEqual(['a'])
  // There is only one page to leave, so back reports false. The system's back then leads home,
  // although home was not on the stack.
  expect(await page.evaluate(() => window.shell.back(3))).toBe(false)
  await page.goBack()
  await expect(page).toHaveURL(/pages\/index\/index$/)
})

test('a deep link opens as the first page and survives a reload', async ({ page }) => {
  // The text holds the characters that have a meaning in an address, such as & = % # + and ?, and
  // a list stands for values that are no text.
  const query = { text: 'a&b=c%20d#e+f?中文', json: { list: [1, '二'] } }
  await push(page, '/pages/course/index', { name: 'a', ...query })
  // A page gets its query as text: the object arrives as its JSON.
  const shown = { name: 'a', text: query.text, json: JSON.stringify(query.json) }
  await expect(view(page, 'a').locator('.query')).toHaveText(JSON.stringify(shown))
  await page.reload()
  await expect(view(page, 'a').locator('.query')).toHaveText(JSON.stringify(shown))
  // Only the page in the address is opened again, without the home page that was under it. Back
  // still has to lead there.
  expect(await routes(page)).toEqual(['a'])
  await page.goBack()
  await expect(view(page, 'pages/index/index')).toBeVisible()
  await push(page, '/pages/course/index', { name: 'b' })
  // Only the part after # changes, so the app isn't loaded anew and has to deal with the unknown
  // route while it runs.
  await page.goto('#/pages/nowhere')
  await expect(view(page, 'pages/index/index')).toBeVisible()
  await expect(page).toHaveURL(/pages\/index\/index$/)
})

test('a toast outlives its page; a delayed step doesn’t', async ({ page }) => {
  await push(page, '/pages/course/index', { name: 'a' })
  await push(page, '/pages/course/index', { name: 'b' })
  await page.evaluate(() => window.navigationIdle())
  // In one go: on a busy machine the delay would be over before a second call arrives.
  const later = view(page, 'b').getByText('稍后返回')
  await later.evaluate((button: HTMLElement) => {
    button.click()
    return window.shell.back()
  })
  await expect(page.getByText('再见')).toBeVisible()
  await expect(page.getByText('再见')).toBeHidden()
  // Had the delayed return of b still run, it would have taken a off the stack too.
  expect(await routes(page)).toEqual(['pages/index/index', 'a'])
})

test('a double tap opens one page, and closes one', async ({ page }) => {
  // Both calls are made in one go and neither is awaited, so the second comes while the first is
  // still under way.
  await page.evaluate(() => {
    void window.shell.push('/pages/course/group/index?name=a')
    void window.shell.push('/pages/course/group/index?name=a')
  })
  await expect(view(page, 'a')).toBeVisible()
  expect(await routes(page)).toEqual(['pages/index/index', 'a'])
  await push(page, '/pages/course/group/index', { name: 'b' })
  // Covered pages keep their back buttons in the document; the last one belongs to the page on
  // top.
  await page.getByLabel('返回').last().dblclick()
  await expect(view(page, 'b')).toBeHidden()
  expect(await routes(page)).toEqual(['pages/index/index', 'a'])
})

test('a double tap answers one dialog, not the next one too', async ({ page }) => {
  await log(page)
  await page.evaluate(() => {
    // Both dialogs are asked for at once and the second waits its turn. Were the second tap to
    // reach it, "二" would be in the log as well.
    for (const content of ['一', '二']) {
      void window.shell.dialog({ content }).then(() => window.log.push(content))
    }
  })
  await page.getByText('确定').dblclick()
  expect(await log(page)).toEqual(['一'])
})

test('a swipe from the left edge goes back, one from anywhere else stays on the page', async ({ page }) => {
  // Touches are sent through the browser's debugging protocol, which allows a finger to move step
  // by step. This works in Chromium only.
  const finger = await page.context().newCDPSession(page)
  async function swipe(x: number) {
    await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x, y: 400 }] })
    // Nine moves, from 20 to 260 pixels beyond the start. The wait for a frame after each lets the
    // page handle them one by one, as it would a real finger.
    for (let moved = 20; moved <= 270; moved += 30) {
      const touchPoints = [{ x: x + moved, y: 400 }]
      await finger.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints })
      await page.evaluate(() => new Promise(requestAnimationFrame))
    }
    await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  }
  for (const name of ['a', 'b', 'c']) await push(page, '/pages/course/index', { name })
  // A start at 60 is too far from the edge and must do nothing; the one at 5 takes c away. If both
  // worked, b would be gone too.
  await swipe(60)
  await swipe(5)
  await expect(page).toHaveURL(/name=b$/)
  expect(await routes(page)).toEqual(['pages/index/index', 'a', 'b'])
  // Rooms and players are left on purpose only.
  await push(page, '/pages/stalking/play/weixin', { name: 'd' })
  await swipe(5)
  // A back that was wrongly begun gets time to finish, or the check could pass too early.
  await page.evaluate(() => window.navigationIdle())
  expect(await routes(page)).toEqual(['pages/index/index', 'a', 'b', 'd'])
})

test('a field that takes the focus while its page slides in leaves the phone in its place', async ({
  page,
}) => {
  // Push and focus share one call, to get the focus in as early as possible. Browsers scroll a
  // focused element into view, which could shift the page sideways for good.
  await page.evaluate(async () => {
    await window.shell.push('/pages/course/index?name=a')
    document.querySelector<HTMLElement>('[data-name="a"] button')!.focus()
  })
  await expect.poll(async () => (await view(page, 'a').boundingBox())!.x).toBe(0)
})

test('the keyboard works on what must be answered first, then where it was', async ({ page }) => {
  // A locator is looked up at each use, so this follows the focus wherever it goes.
  const focused = page.locator(':focus')
  await push(page, '/pages/shortvideo/node/index')
  await page.getByText('目录').click()
  await expect(focused).toContainText('第二节')
  await page.evaluate(() => void window.shell.dialog({ title: '离开吗' }))
  await expect(page.getByRole('alertdialog')).toBeFocused()
  for (const name of ['取消', '确定']) {
    await page.keyboard.press('Tab')
    await expect(focused).toHaveText(name)
  }
  // Enter presses 确定, which has the focus by now. With the dialog gone, the focus returns to the
  // entry in the popup below it.
  await page.keyboard.press('Enter')
  await expect(focused).toContainText('第二节')
  // This back closes the popup and not the page: the focus goes to the button that opened it, and
  // two pages stay open.
  await page.goBack()
  await expect(focused).toHaveText('目录')
  expect(await routes(page)).toHaveLength(2)
})

test('of two popups the latest is on top, wherever the page has them, and has the keyboard', async ({
  page,
}) => {
  await push(page, '/pages/shortvideo/node/index')
  for (const name of ['目录', '说明']) await page.getByText(name).click()
  const focused = () => page.evaluate(() => document.activeElement?.textContent)
  for (let tabs = 0; tabs < 3; tabs++) {
    await page.keyboard.press('Tab')
    // The focus must reach neither the popup underneath nor the page's own button. The pattern is
    // anchored, so a longer text that merely contains these words is no match.
    expect(await focused()).not.toMatch(/^(第二节|说明)$/)
  }
  // The order matters: the popup on top is closed first, and only then can the entry in the lower
  // one be tapped.
  for (const name of ['知道了', '第二节']) await page.getByText(name).click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
})

test('a page that is slow to arrive can be waited for, given up, or lost', async ({ page }) => {
  // Not awaited, because the code of this page arrives only when the test calls `arrival.next`.
  const tap = () => page.evaluate(() => void window.shell.push('/pages/news/index?name=late'))
  const waiting = page.locator('.notices').getByRole('status')
  await tap()
  await expect(waiting).toBeVisible()
  await page.goBack()
  await expect(waiting).toBeHidden()
  // Whoever goes elsewhere doesn't wait either.
  await push(page, '/pages/course/index', { name: 'a' })
  await tap()
  await page.evaluate(() => window.shell.back())
  // One back both gives up the late page and closes a.
  expect(await routes(page)).toEqual(['pages/index/index'])
  await tap()
  await page.getByRole('button', { name: '我的' }).click()
  await expect(page).toHaveURL(/mine\/index$/)
  await page.getByRole('button', { name: '首页' }).click()
  await tap()
  await page.evaluate(() => window.arrival.next(false))
  await expect(page.getByText('网络不给力')).toBeVisible()
  expect(await routes(page)).toEqual(['pages/index/index'])
  // A failure isn't kept: the next tap asks for the code again, and this time it gets through.
  await tap()
  await page.evaluate(() => window.arrival.next(true))
  await expect(view(page, 'late')).toBeVisible()
})

test('code that stays lost with the line back is fetched by a new start, at the page that was tapped', async ({
  page,
}) => {
  async function tapInVain() {
    await page.evaluate(() => void window.shell.push('/pages/news/index', { name: 'late' }))
    await page.waitForFunction(() => window.arrival.next)
    await page.evaluate(() => window.arrival.next(false))
  }
  await tapInVain()
  await expect(page.getByText('网络不给力')).toBeVisible()
  // The first failure brings only the note, the second loads the app anew. The listener is in
  // place before the tap, since the load could otherwise be over before anyone waits for it.
  await Promise.all([page.waitForEvent('load'), tapInVain()])
  // Right after the load `arrival` doesn't exist until the ground's main module has run, hence the
  // question mark.
  await page.waitForFunction(() => window.arrival?.next)
  await page.evaluate(() => window.arrival.next(true))
  await expect(view(page, 'late')).toBeVisible()
})

test('home is there when the first page doesn’t come', async ({ page }) => {
  await page.goto('#/pages/news/index')
  // The address changed only after the #, so it takes a reload to make this the first page of a
  // fresh start.
  await page.reload()
  await page.waitForFunction(() => window.arrival?.next)
  await page.evaluate(() => window.arrival.next(false))
  await expect(page.getByText('网络不给力')).toBeVisible()
  await expect(view(page, 'pages/index/index')).toBeVisible()
})

test('a page asks for more until it is full, then each time that its end is near', async ({ page }) => {
  await push(page, '/pages/meditate/moreList')
  const rows = page.locator('.page[data-route="pages/meditate/moreList"] p')
  await expect(rows).toHaveCount(3)
  // Three rows fill the page at first. Each time the last row comes into view exactly one more is
  // added, not a whole run of them.
  for (const count of [4, 5]) {
    await rows.last().scrollIntoViewIfNeeded()
    await expect(rows).toHaveCount(count)
  }
})

test('a page scrolls to one of its parts in a frame made smaller, too', async ({ page }) => {
  await page.setViewportSize({ width: 1280, height: 640 })
  await push(page, '/pages/course/index', { name: 'a' })
  // Each try goes to the top first, so a result never rests on where the last try ended. What is
  // returned is the distance between the part and the upper edge of its box, which must be 0.
  const scroll = () =>
    page.evaluate(async () => {
      const { scrollElement } = await import('/src/shell/page/scroll.ts' as string)
      const el = document.querySelector('[data-name="a"] .member')!
      const box = el.closest<HTMLElement>('.page-scroll')!
      scrollElement(box, { top: 0 })
      scrollElement(box, { el })
      return el.getBoundingClientRect().top - box.getBoundingClientRect().top
    })
  // The frame takes a moment to its size.
  await expect.poll(scroll).toBeCloseTo(0, 0)
})

test('a landscape page is turned where the phone can’t be', async ({ page }) => {
  await push(page, '/pages/stalking/play/stalking')
  const box = (await page.locator('.page[data-route="pages/stalking/play/stalking"]').boundingBox())!
  // The page keeps the upright size of the phone; only its content is turned, which the title
  // shows by being taller than wide.
  expect([box.width, box.height].map(Math.round)).toEqual([390, 844])
  const title = (await page.getByText('横屏').boundingBox())!
  expect(title.height).toBeGreaterThan(title.width)
  await page.setViewportSize({ width: 1280, height: 900 })
  const upright = page.getByText('横屏')
  await expect
    .poll(async () => (await upright.boundingBox())!.width > (await upright.boundingBox())!.height)
    .toBe(true)
})

test('a keyboard that leaves more width than height is no turned phone', async ({ page }) => {
  const isTurned = () => page.evaluate(() => window.shell.stage.heldTurn.value !== 0)
  // The order counts: 360 by 330 is the upright phone of the row before with its keyboard open,
  // wider than high and yet not turned. In the same way 640 by 200 is the turned phone with a
  // keyboard, and stays turned.
  for (const [width, height, turned] of [
    [360, 640, false],
    [360, 330, false],
    [640, 360, true],
    [640, 200, true],
  ] as const) {
    await page.setViewportSize({ width, height })
    await expect.poll(isTurned).toBe(turned)
  }
})

test.describe('with a mouse', () => {
  // The shape would suit a phone held sideways. Without touch it counts as a desktop window, where
  // the phone is drawn in a frame.
  test.use({ hasTouch: false, viewport: { width: 900, height: 420 } })
  test('a low window is no turned phone either', async ({ page }) => {
    const { framed, held } = await page.evaluate(() => window.shell.stage.view)
    expect([framed, held]).toEqual([true, 0])
  })
})

test('a keyboard takes its height from the pages, not from the phone', async ({ page }) => {
  const heights = () =>
    page.evaluate(() => {
      const { screenHeight, windowHeight, keyboardHeight } = window.shell.phone
      return [screenHeight, windowHeight, keyboardHeight]
    })
  const box = await page.evaluateHandle(() => document.body.appendChild(document.createElement('input')))
  await box.focus()
  await page.setViewportSize({ width: 390, height: 500 })
  // The window lost 844 - 500 = 344 pixels while a field had the focus. That is the keyboard, and
  // the screen keeps its full height.
  await expect.poll(heights).toEqual([844, 500, 344])
  await page.setViewportSize({ width: 390, height: 844 })
  await expect.poll(heights).toEqual([844, 844, 0])
})

test('a keyboard that only covers the window, as on iOS, leaves the stage in what still shows', async ({
  page,
}) => {
  const cover = (height: number, offsetTop: number) =>
    page.evaluate(
      (shown) => {
        for (const [name, value] of Object.entries(shown)) {
          // An own property hides the getter that the browser provides. It is configurable so that
          // the second call can define it again.
          Object.defineProperty(visualViewport, name, { value, configurable: true })
        }
        // Made-up values raise no event, so the shell has to be told of the change by hand.
        visualViewport!.dispatchEvent(new Event('resize'))
      },
      { height, offsetTop },
    )
  const stageBox = () => page.locator('.stage').boundingBox()
  const field = await page.evaluateHandle(() => document.body.appendChild(document.createElement('input')))
  // Without `preventScroll` the browser might move the page to the field by itself and blur what
  // is measured.
  await field.evaluate((input) => input.focus({ preventScroll: true }))
  await cover(500, 120)
  await expect.poll(stageBox).toMatchObject({ y: 120, height: 500 })
  await cover(844, 0)
  await expect.poll(stageBox).toMatchObject({ y: 0, height: 844 })
})

test('a page that throws while it draws can be tried again, and left', async ({ page }) => {
  await push(page, '/pages/news/detail/index')
  await page.getByText('0 rows').click()
  await page.getByText('重试').click()
  // After the retry the page is back at 0 rows, and the same tap breaks it again. Its back button
  // has to work in that state too.
  await page.getByText('0 rows').click()
  await page.locator('[data-route="pages/news/detail/index"]').getByLabel('返回').click()
  await expect.poll(() => routes(page)).toEqual(['pages/index/index'])
})
