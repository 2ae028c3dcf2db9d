// npm run shot -- pages/course/index "pages/order/list/index?index=3" pages/users/
// Each page opens as its row in tests/pages.ts says; a query of your own takes the place of the row's, and an
// address that ends in a slash stands for all pages below it.
//   --as vip|visitor  --os ios  --manner lean|empty|down  --width 320  --wide  --landscape  --full  --out file.png
//   --sheet 生日 opens what this button leads to.
//   --url http://localhost:5173/ looks at a server that runs already, --wait 2000 lets something end first.
import { mkdirSync } from 'node:fs'
import { parseArgs } from 'node:util'
import { chromium } from '@playwright/test'
import { createServer, runnerImport } from 'vite'
import { findChromium } from './find-chromium.js'

const { values: options, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    as: { type: 'string' },
    os: { type: 'string' },
    manner: { type: 'string' },
    sheet: { type: 'string' },
    width: { type: 'string', default: '390' },
    wide: { type: 'boolean' },
    landscape: { type: 'boolean' },
    full: { type: 'boolean' },
    wait: { type: 'string', default: '400' },
    out: { type: 'string' },
    url: { type: 'string' },
  },
})
const { visits } = (await runnerImport('./tests/pages.ts')).module
const { visiting } = (await runnerImport('./tests/visit.ts')).module

const addresses = (positionals.length ? positionals : ['pages/index/index']).flatMap((address) =>
  address.endsWith('/')
    ? Object.keys(visits).filter((route) => route.startsWith(address))
    : address.replace(/^\//, ''),
)

const server = options.url
  ? null
  : await createServer({ server: { port: 0, strictPort: false }, logLevel: 'error' })
await server?.listen()
const baseURL = options.url ?? server.resolvedUrls.local[0]
const browser = await chromium.launch({ executablePath: findChromium() })

const onPhone = options.landscape ? [844, 390] : [Number(options.width), 844]
const [width, height] = options.wide ? [1280, 900] : onPhone
const context = await browser.newContext({
  baseURL,
  viewport: { width, height },
  deviceScaleFactor: 2,
  hasTouch: !options.wide,
})

async function shoot(address) {
  const [route, query] = address.split(/\?(.*)/)
  const tab = await context.newPage()
  tab.on('pageerror', (error) => console.error(error.message))
  tab.on('console', (line) => /error|warning/.test(line.type()) && console.error(line.text()))

  const visit = { ...visits[route] }
  if (query) visit.query = Object.fromEntries(new URLSearchParams(query))
  if (options.os) visit.os = options.os
  const prepare = await visiting(tab)
  const open = await prepare(route, visit)
  await open(options.manner, options.as, options.sheet)
  await tab.waitForTimeout(Number(options.wait))
  if (options.full) await unfold(tab)

  const name = [address.replace('pages/', ''), options.manner, options.sheet].filter(Boolean).join('-')
  const file = options.out ?? `shots/${name.replace(/[^\p{L}\w-]+/gu, '_')}.png`
  await tab.screenshot({ path: file })
  console.log(file)
  await tab.close()
}

/** Makes the phone as tall as its page. */
async function unfold(tab) {
  const hidden = await tab.evaluate(() => {
    const page = [...document.querySelectorAll('.page:not(.is-covered)')].at(-1)
    const boxes = [...page.querySelectorAll('.page-scroll, :not([inert]) > .overflow-y-auto')]
    return Math.max(...boxes.map((box) => box.scrollHeight - box.clientHeight))
  })
  await tab.setViewportSize({ width, height: height + hidden })
  await tab.waitForTimeout(300)
}

mkdirSync('shots', { recursive: true })
try {
  for (const address of addresses) await shoot(address)
} finally {
  await browser.close()
  await server?.close()
}
