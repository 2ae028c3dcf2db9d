import type { Page, Request } from '@playwright/test'
import type { Manner } from '../server/core.ts'
import type { Asker, Visit } from './pages.ts'

async function askerFor(page: Page, as: string): Promise<Omit<Asker, 'origin'>> {
  const login = as === 'visitor' ? undefined : await page.request.post('/api/demo/login', { data: { as } })
  const headers = login && { Authorization: `Bearer ${(await login.json()).data.access_token}` }
  async function ask(path: string, how: object) {
    const answer = await page.request.fetch(`/api/${path}`, { headers, ...how })
    if (!answer.ok()) throw new Error(`${path}: ${await answer.text()}`)
    return (await answer.json()).data
  }
  return {
    get: (path, params) => ask(path, { params }),
    post: (path, data = {}) => ask(path, { method: 'POST', data }),
    first: async (path, params) => (await ask(path, { params }))[0],
  }
}

/** Makes a browser's page fit to open one page of the app after another. */
export async function visiting(page: Page) {
  await page.addInitScript(() => {
    const stored = new URLSearchParams(location.search).get('stored')
    if (!stored) return
    localStorage.clear()
    for (const [key, value] of Object.entries(JSON.parse(stored)))
      localStorage.setItem(`lumora/${key}`, JSON.stringify(value))
  })
  const calm = watchRequests(page)
  return (route: string, visit: Visit) => prepare(page, calm, route, visit)
}

let count = 0

/**
 * Does what the pages before would have done, and answers a function that opens the page, each time anew, and on it
 * a sheet, by the button that leads there.
 */
async function prepare(page: Page, calm: () => Promise<void>, route: string, visit: Visit) {
  const { as = 'plain', os = 'android' } = visit
  const origin = new URL((await page.request.head('/icon.svg')).url()).origin
  // A studio of its own, untouched by the page before and by whoever uses the same server.
  await page.context().addCookies([{ name: 'studio', value: crypto.randomUUID(), url: origin }])
  const studio = { origin, ...(await askerFor(page, as)) }
  const query = typeof visit.query === 'function' ? await visit.query(studio) : visit.query
  const stored = typeof visit.stored === 'function' ? await visit.stored(studio) : visit.stored
  const pairs = Object.entries(query ?? {}).map((pair) => pair.map(encodeURIComponent).join('='))
  const address = pairs.length ? `${route}?${pairs.join('&')}` : route

  return async (manner: Manner = 'full', who = as, sheet?: string) => {
    await page.request.post('/api/demo/manner', { data: { manner } })
    const facts = new URLSearchParams({ os, statusBarHeight: '28', stored: JSON.stringify(stored ?? {}) })
    if (who !== 'visitor') facts.set('as', who)
    // An address that differs in nothing but its hash wouldn't start the app anew.
    await page.goto(`/?${facts}&visit=${++count}#/${address}`)
    const top = page.locator('.page:not(.is-covered)').last()
    await top.waitFor()
    await calm()
    if (!sheet) return
    await top.getByRole('button', { name: sheet }).first().click()
    await page.locator('[aria-modal]').waitFor()
    await calm()
  }
}

/** Answers a function that waits until the page has stopped asking, and has had its turn to draw. */
function watchRequests(page: Page) {
  const open = new Set<Request>()
  let changes = 0
  page.on('request', (request) => {
    // Players keep their line open.
    if (request.resourceType() === 'media') return
    // What the document before was asking is never answered.
    if (request.isNavigationRequest() && request.frame() === page.mainFrame()) open.clear()
    open.add(request)
    changes++
  })
  page.on('requestfinished', (request) => open.delete(request))
  page.on('requestfailed', (request) => open.delete(request))

  return async () => {
    for (let seen = -1; open.size || seen !== changes;) {
      seen = open.size ? -1 : changes
      await page.evaluate(() => new Promise((done) => setTimeout(() => requestAnimationFrame(done), 80)))
    }
  }
}
