// npm run bench: measures the production build at phone size, the processor slowed four times, the cache cold.
import { readFileSync } from 'node:fs'
import { gzipSync } from 'node:zlib'
import { chromium } from '@playwright/test'
import { build, preview } from 'vite'
import { findChromium } from './find-chromium.js'

const slower = 4
const further = 'pages/users/user_setting/index'
const longList = 'pages/course/index'
const results = []
const report = (figure, value, limit, unit) =>
  results.push({
    figure,
    measured: `${value.toFixed(value < 10 ? 2 : 0)} ${unit}`,
    limit: `${limit} ${unit}`,
    ok: value <= limit,
  })

const outDir = 'node_modules/.cache/bench'
await build({ logLevel: 'error', build: { outDir, emptyOutDir: true, manifest: true } })
const server = await preview({
  build: { outDir },
  preview: { port: 0, strictPort: false },
  logLevel: 'error',
})
const url = server.resolvedUrls.local[0]
const browser = await chromium.launch({ executablePath: findChromium() })

// ---- Start, with a fresh browser context each time ---------------------------------------------------------
async function open() {
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 2,
    hasTouch: true,
  })
  const page = await context.newPage()
  const tools = await context.newCDPSession(page)
  await tools.send('Emulation.setCPUThrottlingRate', { rate: slower })
  const answers = []
  page.on('response', (answer) => answers.push(answer))
  await page.addInitScript(() => {
    // Usable: the tabs stand, the first screen has its answers from the server, and the next frame is drawn.
    const look = () => {
      const home = document.querySelector('.page[data-route="pages/index/index"] .page-scroll')
      if (home?.textContent?.trim() && !home.querySelector('[aria-busy="true"]')) {
        requestAnimationFrame(() => setTimeout(() => console.debug('usable', performance.now())))
      } else requestAnimationFrame(look)
    }
    look()
  })
  // Home says it by itself: to be asked would cost it a good part of its start.
  const said = page.waitForEvent('console', (line) => line.text().startsWith('usable'))
  await page.goto(url)
  const usable = Number((await said).text().split(' ')[1])
  const code = answers.filter((answer) => /document|script|stylesheet/.test(answer.request().resourceType()))
  await page.waitForLoadState('networkidle')
  // Weighed only now: the same process serves the page.
  const bodies = await Promise.all(code.map((answer) => answer.body()))
  const bytes = bodies.reduce((sum, body) => sum + gzipSync(body).length / 1000, 0)
  return { page, tools, usable, bytes, context }
}

const median = (values) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)]
const starts = []
for (let i = 0; i < 5; i++) {
  const { context, usable, bytes } = await open()
  starts.push({ usable, bytes })
  await context.close()
}
report(
  'HTML, script and style until home is usable, gzip',
  Math.max(...starts.map((s) => s.bytes)),
  110,
  'kB',
)
report('home usable, cold', median(starts.map((s) => s.usable)) / 1000, 0.9, 's')

// ---- Size of each page, from the build's own record --------------------------------------------------------
const { page, tools, usable } = await open()
// Without what home fetches ahead afterwards: that is part of the further pages' weight.
const atHome = await page.evaluate(
  (usableAt) =>
    performance
      .getEntriesByType('resource')
      .filter(({ startTime }) => startTime < usableAt)
      .map(({ name }) => new URL(name).pathname.slice(1)),
  usable,
)
const manifest = JSON.parse(readFileSync(`${outDir}/.vite/manifest.json`, 'utf8'))
const sizeOf = (file) => gzipSync(readFileSync(`${outDir}/${file}`)).length / 1000
function filesOf(key, found = new Set()) {
  const { file, css = [], imports = [] } = manifest[key]
  if (found.has(file)) return found
  ;[file, ...css].forEach((name) => found.add(name))
  imports.forEach((next) => filesOf(next, found))
  return found
}
const pageSizes = Object.keys(manifest)
  .filter((key) => /^src\/pages\/.*\/[a-z][^/]*\.vue$/.test(key))
  .map((key) => [
    key,
    [...filesOf(key)].filter((file) => !atHome.includes(file)).reduce((sum, file) => sum + sizeOf(file), 0),
  ])
  .sort((a, b) => b[1] - a[1])
report(
  `script and style of the largest further page (${pageSizes[0][0].slice(10)})`,
  pageSizes[0][1],
  25,
  'kB',
)

// ---- One page further --------------------------------------------------------------------------------------
const goTo = (route) =>
  page.evaluate(async (address) => {
    const started = performance.now()
    const before = document.querySelectorAll('.page').length
    location.hash = `#/${address}`
    const frame = () => new Promise(requestAnimationFrame)
    while (document.querySelectorAll('.page').length === before) await frame()
    await new Promise((done) => setTimeout(done))
    const first = performance.now() - started
    // Other moves may never end, such as a ring that turns, or stand still below the page.
    const slides = document.getAnimations().filter(({ effect }) => effect.target.matches('.page'))
    await Promise.allSettled(slides.map((slide) => slide.finished))
    return { first, end: performance.now() - started }
  }, route)
async function goBack() {
  await page.goBack()
  await page.waitForFunction(() => document.querySelectorAll('.page').length === 1)
}
// What home fetches ahead must not get in the way of the taps.
await page.waitForFunction(
  () => performance.now() - performance.getEntriesByType('resource').at(-1).responseEnd > 2500,
)
const steps = []
for (let i = 0; i < 7; i++) {
  steps.push(await goTo(further))
  await goBack()
}
report('tap to the next page’s first picture', median(steps.map((s) => s.first)), 100, 'ms')
report('tap to the end of the slide', median(steps.map((s) => s.end)), 400, 'ms')

await tools.send('Emulation.setCPUThrottlingRate', { rate: 1 })
async function heap() {
  await tools.send('HeapProfiler.collectGarbage')
  const { metrics } = await tools.send('Performance.getMetrics')
  return metrics.find(({ name }) => name === 'JSHeapUsedSize').value
}
await tools.send('Performance.enable')
await page.emulateMedia({ reducedMotion: 'reduce' })
// The engine keeps machine code for what has run a hundred times or so: that is no leak.
for (let i = 0; i < 200; i++) await goTo(further).then(goBack)
const before = await heap()
for (let i = 0; i < 100; i++) await goTo(further).then(goBack)
report('memory after a hundred pages opened and closed', (100 * (await heap())) / before - 100, 5, '%')

// ---- A long list -------------------------------------------------------------------------------------------
await tools.send('Emulation.setCPUThrottlingRate', { rate: slower })
// A day has fifteen classes: here it has as many as the finger wants.
await page.route('**/course-plan/list', async (route) => {
  const asked = route.request().postDataJSON()
  const answer = await route.fetch({ postData: { ...asked, page: 1 } })
  const body = await answer.json()
  const rows = body.data.filter((row) => row.current_status > -3)
  const data = Array.from({ length: asked.size }, (_, i) => ({
    ...rows[i % rows.length],
    id: asked.page * 1000 + i,
  }))
  await route.fulfill({ json: { ...body, data, current_page: asked.page, last_page: 99 } })
})
await page.evaluate((route) => void (location.hash = `#/${route}`), longList)
await page.locator(`.page[data-route="${longList}"] section [role=link]`).first().waitFor()
await page.waitForLoadState('networkidle')
// The browser's own count of the frames it could show, or not, or only with a gap where rows are not drawn yet.
// It moves the list by itself: script that is late holds up no frame, unless it has a say in the scrolling.
const told = []
tools.on('Tracing.dataCollected', ({ value }) => told.push(...value))
await tools.send('Tracing.start', { transferMode: 'ReportEvents', categories: 'cc,benchmark' })
// A wheel: without a window the browser's own touch gesture moves nothing.
await tools.send('Input.synthesizeScrollGesture', {
  x: 195,
  y: 600,
  yDistance: -6000,
  speed: 2000,
  gestureSourceType: 'mouse',
})
const isTold = new Promise((done) => tools.once('Tracing.tracingComplete', done))
await tools.send('Tracing.end')
await isTold
const frames = told
  .map(({ args }) => args?.frame_reporter)
  .filter(
    (frame) => frame && frame.scroll_state !== 'SCROLL_NONE' && frame.state !== 'STATE_NO_UPDATE_DESIRED',
  )
const missed = frames.filter(
  ({ state, scroll_state, has_missing_content }) =>
    has_missing_content ||
    state === 'STATE_DROPPED' ||
    (state === 'STATE_PRESENTED_PARTIAL' && scroll_state === 'SCROLL_MAIN_THREAD'),
)
report('frames missed while a long list scrolls', (100 * missed.length) / frames.length, 3, '%')

console.table(results)
console.log(
  'Largest pages:',
  pageSizes
    .slice(0, 5)
    .map(([key, size]) => `${key.slice(10)} ${size.toFixed(1)} kB`)
    .join(', '),
)
await browser.close()
await server.close()
process.exit(results.every(({ ok }) => ok) ? 0 : 1)
