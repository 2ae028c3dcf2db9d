/*
 * Packs the app twice into the test folder, the first time with a former WeChat id, and puts an
 * engineer's additions into the packed files in between. Whoever reads the folder afterwards sees
 * what the second run kept.
 */
import { execFileSync } from 'node:child_process'
import { readFileSync, rmSync, writeFileSync } from 'node:fs'
import { test } from '@playwright/test'
import { additions } from './engineer'
import { folder, formerWechat, serverSettings } from './settings'

const pack = (settings: object) =>
  execFileSync(process.execPath, ['scripts/package/index.js'], {
    env: { ...process.env, ...serverSettings, ...settings, PACKAGE_FOLDER: folder },
  })

/** `--no-deps` tests the packages that stand there already. */
test('the packages are written, and once more after engineers have worked on them', () => {
  test.setTimeout(300_000)
  rmSync(folder, { recursive: true, force: true })
  pack({ VITE_WX_APP_ID: formerWechat })
  for (const [name, place, added] of additions) {
    const file = `${folder}/${name}`
    // `$&` puts the matched place back, so the addition stands right before it.
    writeFileSync(file, readFileSync(file, 'utf8').replace(place, `${added}$&`))
  }
  pack({})
})
