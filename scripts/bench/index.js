// npm run bench [parts]: measures the production build at phone size, the processor slowed four times, the cache cold.
import { startApp } from './app.js'
import { bytes } from './bytes.js'
import { frames } from './frames.js'
import { memory } from './memory.js'
import { times } from './times.js'

/** Each part yields its figures: what was measured, the value, its limit and their unit. */
const parts = { bytes, times, memory, frames }

const asked = process.argv.slice(2)
if (!asked.every((name) => name in parts)) throw new Error(`The parts are: ${Object.keys(parts).join(', ')}`)

const app = await startApp()
const results = []
try {
  for (const name of asked.length ? asked : Object.keys(parts)) {
    for await (const [figure, value, limit, unit] of parts[name](app)) {
      const measured = `${value.toFixed(value < 10 ? 2 : 1)} ${unit}`
      results.push({ figure, measured, limit: `${limit} ${unit}`, ok: value <= limit })
    }
  }
} finally {
  console.table(results)
  await app.close()
}
process.exit(results.every(({ ok }) => ok) ? 0 : 1)
