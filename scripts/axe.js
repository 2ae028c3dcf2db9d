// npm run axe                                  every page, on the narrowest phone, and one of each kind of sheet
// npm run axe -- pages/course/ pages/index/    the pages whose routes begin so
// Fails on whatever axe calls serious or critical, and on a page that is wider than the phone.
//   --url http://localhost:5173/ looks at a server that runs already, --shots keeps a picture of each page.
import { parseArgs } from 'node:util'
import { chromium } from '@playwright/test'
import axe from 'axe-core'
import { createServer, runnerImport } from 'vite'
import { findChromium } from './find-chromium.js'

/** Colours that the product fixes, though their contrast is too low. */
const fixedColours = [
  '#00CCC3', // the chosen tab
  '#9BA5A5', // the other tabs
  '#FA1E32', // money
  '#EE8600', // a stashed lesson, a streak
  ...['#AAB1B6', '#F08336', '#FF4040', '#02B94E'], // with the one above, how a booking stands
  '#E32B0C', // figures in the yearly letter
  '#18B6AF', // takings that fell
  '#FF8D45', // takings that rose
]

/** A logo may be pale, and the status bar is the phone's. */
const exclude = ['[role=img] > *', '.stage > [aria-hidden]']

const phonesAtOnce = 3

const { values: options, positionals } = parseArgs({
  allowPositionals: true,
  options: { url: { type: 'string' }, shots: { type: 'boolean' } },
})
const { visits } = (await runnerImport('./tests/pages.ts')).module
const { visiting } = (await runnerImport('./tests/visit.ts')).module

const starts = positionals.length ? positionals : ['pages/']
const waiting = Object.keys(visits).filter((route) => starts.some((start) => route.startsWith(start)))
if (!waiting.length) throw new Error(`No route begins with ${starts.join(' or ')}`)

const server = options.url
  ? null
  : await createServer({ server: { port: 0, strictPort: false }, logLevel: 'error' })
await server?.listen()
const baseURL = options.url ?? server.resolvedUrls.local[0]
const browser = await chromium.launch({ executablePath: findChromium() })

function hasFixedColour({ any: [check] }) {
  return fixedColours.includes(check?.data?.fgColor?.toUpperCase())
}

function describe(rule, { html, any: [check] }) {
  const { fgColor, bgColor, contrastRatio } = check?.data ?? {}
  const colours = fgColor ? ` (${fgColor} on ${bgColor}, ${contrastRatio}:1)` : ''
  return `${rule.id}${colours}: ${html.replace(/\s+/g, ' ').slice(0, 200)}`
}

async function faultsOf(page) {
  // The shell's clear layers lie over everything, and axe judges no contrast beneath another box.
  await page.addStyleTag({ content: '.notices, .page-layer { display: contents }' })
  await page.evaluate(axe.source)
  const { violations } = await page.evaluate(
    (exclude) => window.axe.run({ exclude }, { resultTypes: ['violations'], preload: false, iframes: false }),
    exclude,
  )
  const faults = violations
    .filter(({ impact }) => ['serious', 'critical'].includes(impact))
    .flatMap((rule) => rule.nodes.filter((node) => !hasFixedColour(node)).map((node) => describe(rule, node)))
  const tooWide = await page
    .locator('.page:not(.is-covered) .page-scroll')
    .last()
    .evaluate((body) => body.scrollWidth > body.clientWidth + 1)
  return tooWide ? [...faults, 'overflows sideways'] : faults
}

let faulty = 0

/** One phone, which takes the next page that waits until none is left. */
async function walk() {
  const viewport = { width: 320, height: 720 }
  const page = await browser.newPage({ baseURL, viewport, hasTouch: true, reducedMotion: 'reduce' })
  const prepare = await visiting(page)

  async function examine(route) {
    const open = await prepare(route, visits[route])
    const faults = []
    for (const sheet of [undefined, ...(visits[route].sheets ?? [])]) {
      await open(undefined, undefined, sheet)
      const name = [...route.split('/'), sheet].filter(Boolean).join('_')
      if (options.shots) await page.screenshot({ path: `shots/320/${name}.png` })
      faults.push(...(await faultsOf(page)).map((fault) => (sheet ? `${sheet}: ${fault}` : fault)))
    }
    return faults
  }

  while (waiting.length) {
    const route = waiting.shift()
    const faults = await examine(route).catch((error) => [`could not be examined: ${error.message}`])
    for (const fault of new Set(faults)) console.log(`${route}  ${fault}`)
    if (faults.length) faulty++
  }
}

const count = waiting.length
try {
  await Promise.all(Array.from({ length: phonesAtOnce }, walk))
} finally {
  await browser.close()
  await server?.close()
}
console.log(`${count - faulty} of ${count} pages pass`)
if (faulty) process.exitCode = 1
