import { execFileSync } from 'node:child_process'
import { test } from '@playwright/test'
import { serverSettings } from './settings'

/** `--no-deps` tests the packages that stand there already. */
test('the packages are written', () => {
  test.setTimeout(300_000)
  execFileSync(process.execPath, ['scripts/package/index.js'], { env: { ...process.env, ...serverSettings } })
})
