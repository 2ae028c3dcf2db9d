import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { chromium } from '@playwright/test'
import { findChromium } from '../find-chromium.js'
import { renewPictures } from './renew.ts'

/** By a picture's name: its ground, and how much of its shorter side the mark takes. */
const looks: [name: RegExp, ground: string, share: number][] = [
  [/splash/, '#FFFFFF', 22],
  [/foreground/, '#00CCC3', 62],
  [/round/, 'transparent', 100],
  [/^/, '#00CCC3', 100],
]

/** Draws our mark over each icon and splash that a new project comes with, in the same size. */
export async function drawPictures(folder: string) {
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((name) => name.endsWith('.png'))
    .map((name) => join(folder, name))
  const mark = readFileSync('public/icon.svg', 'utf8')
  const browser = await chromium.launch({ executablePath: findChromium() })
  const tab = await browser.newPage()
  await renewPictures(folder, files, async (path) => {
    const header = readFileSync(path)
    const [, ground, share] = looks.find(([name]) => name.test(path))!
    await tab.setViewportSize({ width: header.readUInt32BE(16), height: header.readUInt32BE(20) })
    await tab.setContent(`<style>
      body { margin: 0; height: 100vh; display: grid; place-items: center; background: ${ground} }
      svg { width: ${share}vmin; height: ${share}vmin }
    </style>${mark}`)
    await tab.screenshot({ path, omitBackground: ground === 'transparent' })
  })
  await browser.close()
}
