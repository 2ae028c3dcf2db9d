/*
 * Runs the methods of the API modules that the app's code names against a transport that only
 * notes method and path, then looks each noted call up among the local studio's routes. Paths are
 * compared as plain text, without their query.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { expect, onTestFinished, test } from 'vitest'
import { replaceTransport } from '@/shell/http'
import { createStudio } from '../../server/studio'

type Api = Record<string, unknown>

const modules = import.meta.glob<Record<string, Api>>('./*Api.ts', { eager: true })

/** The modules know more of the real server than the app uses: these are the methods that its code names. */
function usedMethods() {
  const code = readdirSync('src', { recursive: true, encoding: 'utf8' })
    .filter((file) => /\.(ts|vue)$/.test(file) && !file.endsWith('.test.ts'))
    .map((file) => readFileSync(`src/${file}`, 'utf8'))
    .join('\n')
  // A chain may break before the dot, so white space is allowed there and then removed: "fooApi",
  // a line break and ".list" count as "fooApi.list".
  const named = new Set(code.match(/\b\w+Api\s*\.\w+/g)?.map((name) => name.replace(/\s/g, '')))
  return Object.values(modules)
    .flatMap((module) => Object.entries(module))
    .flatMap(([apiName, api]) => Object.entries(api).filter(([name]) => named.has(`${apiName}.${name}`)))
    .map(([, method]) => method)
    .filter((method) => typeof method === 'function')
}

test('the local studio serves every path that the app asks', async () => {
  const asked = new Set<string>()
  onTestFinished(
    replaceTransport(async (url, { method }) => {
      asked.add(`${method} ${new URL(url).pathname}`)
      return Response.json({ data: {} })
    }),
  )
  for (const method of usedMethods()) await method(1, 1, 1)

  const served = new Set(createStudio().app.routes.map(({ method, path }) => `${method} ${path}`))
  // Without this, a run that recorded nothing would pass the check below.
  expect(asked).toContain('GET /api/mix/cms/index/material/detail')
  expect([...asked].filter((call) => !served.has(call))).toEqual([])
})
