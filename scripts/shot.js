// npm run shot -- "pages/course/index?mode=1" [--as plain] [--os ios] [--wide] [--landscape] [--full] [--out file.png]
// To look at a server that runs already: [--url http://localhost:5173/]. To let something end first: [--wait 2000].
import { existsSync, mkdirSync } from 'node:fs'
import { parseArgs } from 'node:util'
import { chromium } from '@playwright/test'
import { createServer } from 'vite'
import { findChromium } from './find-chromium.js'

const { values: options, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    as: { type: 'string' },
    os: { type: 'string', default: 'android' },
    wide: { type: 'boolean' },
    landscape: { type: 'boolean' },
    full: { type: 'boolean' },
    wait: { type: 'string', default: '600' },
    out: { type: 'string' },
    url: { type: 'string' },
  },
})
const page = (positionals[0] ?? 'pages/index/index').replace(/^\//, '')
const source = `src/${page.split('?')[0]}.vue`
// The app would open home instead.
if (!existsSync(source)) {
  console.error(`There is no page ${source}`)
  process.exit(1)
}

const server = options.url
  ? null
  : await createServer({ server: { port: 0, strictPort: false }, logLevel: 'error' })
await server?.listen()
const base = options.url ?? server.resolvedUrls.local[0]

const browser = await chromium.launch({ executablePath: findChromium() })
const onPhone = options.landscape ? [844, 390] : [390, 844]
const [width, height] = options.wide ? [1280, 900] : onPhone
const tab = await browser.newPage({
  viewport: { width, height },
  deviceScaleFactor: 2,
  hasTouch: !options.wide,
})
tab.on('pageerror', (error) => console.error(error.message))
tab.on('console', (line) => /error|warning/.test(line.type()) && console.error(line.text()))

const settings = new URLSearchParams({
  os: options.os,
  statusBarHeight: '28',
  ...(options.as && { as: options.as }),
})
await tab.goto(`${base}?${settings}#/${page}`, { waitUntil: 'networkidle' })
await tab.waitForTimeout(Number(options.wait))
if (options.full) {
  const hidden = await tab.evaluate(() => {
    const page = [...document.querySelectorAll('.page:not(.is-covered)')].at(-1)
    const boxes = [...page.querySelectorAll('.page-scroll, :not([inert]) > .overflow-y-auto')]
    return Math.max(...boxes.map((box) => box.scrollHeight - box.clientHeight))
  })
  await tab.setViewportSize({ width, height: height + hidden })
  await tab.waitForTimeout(300)
}
mkdirSync('shots', { recursive: true })
const file = options.out ?? `shots/${page.replace('pages/', '').replace(/[^\w-]+/g, '_')}.png`
await tab.screenshot({ path: file })
console.log(file)
await browser.close()
await server?.close()
