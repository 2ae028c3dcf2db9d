/*
 * Opens the app's routes one after the other under changing answers from the studio, and reports
 * what a member would find broken. The first test holds the page files, `routes` and `visits` to
 * the same set of names, so the loop at the end, which makes one test per row of `visits`, reaches
 * every route. Each check combines `flaws`, judged inside the browser, with `faults`, gathered by
 * listeners in the background.
 */
import { readdirSync } from 'node:fs'
import { basename, sep } from 'node:path'
import { expect, test, type Page } from '@playwright/test'
import { routes } from '../../src/config/routes'
import { visits, type Visit } from '../pages'
import { visiting } from '../visit'

/** Also while a dialog stands above it. */
const top = (page: Page) => page.locator('.page:not(.is-covered)').last()

test('every route has its page and its row, and there are no others', () => {
  // Files whose name begins with a capital are left out. `users/vip/index.vue` becomes
  // `pages/users/vip/index`, with `sep` replaced so that Windows paths give the same.
  const files = readdirSync('src/pages', { recursive: true, encoding: 'utf8' })
    .filter((file) => /^[a-z].*\.vue$/.test(basename(file)))
    .map((file) => `pages/${file.replaceAll(sep, '/').replace(/\.vue$/, '')}`)
  expect(files.sort()).toEqual(Object.keys(routes).sort())
  expect(Object.keys(visits).sort()).toEqual(Object.keys(routes).sort())
})

/** What went wrong out of sight, since it was last asked. */
function listen(page: Page) {
  const faults: string[] = []
  page.on('pageerror', (error) => faults.push(`threw ${error.stack}`))
  page.on('console', (line) => {
    if (/\b(Type|Reference|Range|Syntax)Error\b/.test(line.text())) faults.push(`logged ${line.text()}`)
  })
  page.on('response', async (answer) => {
    if (![404, 500].includes(answer.status())) return
    const text = await answer.text().catch(() => '')
    if (/接口不存在|SERVER_ERROR/.test(text)) faults.push(`the studio failed at ${answer.url()}: ${text}`)
  })
  // `splice` empties the very array that the listeners push to, so a fault is told once, to the
  // check that asks next.
  return () => faults.splice(0)
}

/** What is wrong with the page on top, as a member would see it. Runs in the browser. */
function inspect(
  frame: HTMLElement,
  { needsArrow, mayWait, mayBeBlank }: { needsArrow: boolean; mayWait?: boolean; mayBeBlank?: boolean },
): string[] {
  const body = frame.querySelector<HTMLElement>('.page-scroll')!
  const seen = (selector: string) =>
    [...frame.querySelectorAll(selector)].filter((one) => one.checkVisibility())
  const leak = /.{0,12}(undefined|\bnull\b|NaN|\[object |Invalid Date).{0,12}/.exec(frame.innerText)
  // A picture still loading isn't `complete` and doesn't count; one that is complete without a
  // width has failed.
  const lost = [...frame.querySelectorAll('img')].filter((img) => img.complete && !img.naturalWidth)
  const hasArrow = seen('[aria-label^=返回], [aria-label^=关闭], [aria-label^=退出]').length > 0
  // One pixel of extra width is let pass. What doesn't apply leaves false or null in the list, and
  // the filter keeps the strings.
  return [
    !mayBeBlank &&
      !body.innerText.trim() &&
      !seen('img, video, iframe, input, textarea').length &&
      'is blank',
    leak && `says "${leak[0]}"`,
    !mayWait && seen('[aria-hidden].animate-pulse').length > 0 && 'stays in outline',
    needsArrow && !hasArrow && 'has no way back',
    body.scrollWidth > body.clientWidth + 1 && 'overflows sideways',
    ...[...lost, ...seen('[data-lost]')].map(
      (one) => `lost the picture ${one.getAttribute('src') ?? one.getAttribute('data-lost')}`,
    ),
  ].filter((fault) => typeof fault === 'string')
}

async function flaws(page: Page) {
  // Read from the page itself, since a route may lead to another, whose own row then counts.
  const route = (await top(page).getAttribute('data-route'))!
  const { noArrow, waits, mayBeBlank }: Visit = visits[route] ?? {}
  return top(page).evaluate(inspect, {
    needsArrow: !noArrow && routes[route]!.tab === undefined,
    mayWait: waits,
    mayBeBlank,
  })
}

interface Phone {
  page: Page
  prepare: Awaited<ReturnType<typeof visiting>>
  faults: () => string[]
}

/** One phone serves all pages of a worker: a new one for each would take longer than the pages do. */
const onPhone = test.extend<object, { phone: Phone }>({
  phone: [
    async ({ browser }, use, { project }) => {
      // A worker's fixture can't use the `page` of a single test, so the project's settings are
      // handed to the new page by hand.
      const { baseURL, viewport, hasTouch } = project.use
      const page = await browser.newPage({ baseURL, viewport, hasTouch, reducedMotion: 'reduce' })
      await use({ page, prepare: await visiting(page), faults: listen(page) })
      await page.close()
    },
    { scope: 'worker' },
  ],
})
onPhone.use({ trace: 'off' })

for (const [route, visit] of Object.entries(visits)) {
  onPhone(`${route} stands, whatever the studio answers`, async ({ phone: { page, prepare, faults } }) => {
    test.slow()
    const open = await prepare(route, visit)
    async function check(how: string) {
      // Soft, so the manners that follow are still tried after a failure; polled, as a page may
      // need a moment to settle.
      await expect
        .configure({ soft: true })
        .poll(() => flaws(page), { message: how, timeout: 4000 })
        .toEqual([])
      expect.soft(faults(), how).toEqual([])
    }

    await open()
    await expect(top(page)).toHaveAttribute('data-route', visit.leadsTo ?? route)
    await check('with data')
    for (const manner of ['lean', 'empty', 'down'] as const) {
      await open(manner)
      await check(manner)
    }
    if (visit.as === 'visitor') return
    await open('full', 'visitor')
    await check('as a visitor')
  })
}
