import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { findChromium } from './find-chromium.js'

export function run(command, args) {
  const { status } = spawnSync(command, args, { stdio: 'inherit', shell: process.platform === 'win32' })
  // None at all: it was ended from outside, or isn't there.
  if (status !== 0) process.exit(status ?? 1)
}

/** Brings node_modules to what the lock file says, when it isn't there yet. */
export function installPackages() {
  const wanted = JSON.parse(readFileSync('package-lock.json', 'utf8')).packages
  const installed = existsSync('node_modules/.package-lock.json')
    ? JSON.parse(readFileSync('node_modules/.package-lock.json', 'utf8')).packages
    : {}
  const missing = Object.entries(wanted).some(
    ([path, { version, optional }]) => path && !optional && installed[path]?.version !== version,
  )
  if (missing) run('npm', ['ci', '--loglevel=error'])
}

/** A browser for the tests: the system's, else Debian's package, else Playwright's own. */
export function installChromium() {
  if (findChromium()) return
  const isRoot = process.getuid?.() === 0
  if (isRoot && spawnSync('apt-get', ['--version'], { stdio: 'ignore' }).status === 0) {
    run('apt-get', ['update', '-qq'])
    run('apt-get', ['install', '-y', '-qq', 'chromium'])
  } else {
    run('npx', ['playwright', 'install', 'chromium'])
  }
}
