import { execFileSync } from 'node:child_process'
import { existsSync } from 'node:fs'

/** The browser that tests, screenshots and measurements use: CHROMIUM, or the first on the PATH. */
export function findChromium() {
  const names = ['chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome', 'chrome']
  if (process.env.CHROMIUM && existsSync(process.env.CHROMIUM)) return process.env.CHROMIUM
  for (const name of names) {
    try {
      return execFileSync(process.platform === 'win32' ? 'where' : 'which', [name], {
        encoding: 'utf8',
        stdio: ['ignore', 'pipe', 'ignore'],
      })
        .trim()
        .split('\n')[0]
    } catch {
      // Not this one.
    }
  }
  return undefined
}
