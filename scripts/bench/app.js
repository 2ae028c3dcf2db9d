import { chromium } from '@playwright/test'
import { build, preview } from 'vite'
import { findChromium } from '../find-chromium.js'

export const outDir = 'node_modules/.cache/bench'

/** Runs in the browser. Usable: the tabs stand, the first screen has its answers, and the next frame is drawn. */
function sayWhenUsable() {
  const look = () => {
    const home = document.querySelector('.page[data-route="pages/index/index"] .page-scroll')
    if (home?.textContent?.trim() && !home.querySelector('[aria-busy="true"]')) {
      requestAnimationFrame(() => setTimeout(() => console.debug('usable', performance.now())))
    } else requestAnimationFrame(look)
  }
  look()
}

/** A new phone, slowed, whose home has become usable. */
async function openPhone(browser, baseURL, member) {
  const context = await browser.newContext({
    baseURL,
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 2,
    hasTouch: true,
    permissions: ['camera', 'microphone'],
  })
  const page = await context.newPage()
  const tools = await context.newCDPSession(page)
  const setSlow = (isSlow) => tools.send('Emulation.setCPUThrottlingRate', { rate: isSlow ? 4 : 1 })
  await setSlow(true)

  const answers = []
  page.on('response', (answer) => answers.push(answer))
  await page.addInitScript(sayWhenUsable)
  // Home says it by itself: to be asked would cost it a good part of its start.
  const said = page.waitForEvent('console', (line) => line.text().startsWith('usable'))
  await page.goto(member ? `/?as=${member}` : '/')
  const usableAt = Number((await said).text().split(' ')[1])
  const code = answers.filter((answer) => /document|script|stylesheet/.test(answer.request().resourceType()))
  await page.waitForLoadState('networkidle')

  return { page, tools, setSlow, usableAt, code, close: () => context.close() }
}

/** Builds the app and serves it. */
export async function startApp() {
  await build({ logLevel: 'error', build: { outDir, emptyOutDir: true, manifest: true } })
  const server = await preview({
    build: { outDir },
    preview: { port: 0, strictPort: false },
    logLevel: 'error',
  })
  const browser = await chromium.launch({
    executablePath: findChromium(),
    args: ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'],
  })
  return {
    openPhone: (member) => openPhone(browser, server.resolvedUrls.local[0], member),
    close: () => browser.close().then(() => server.close()),
  }
}
