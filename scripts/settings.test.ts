/*
 * Holds the table of settings against two sources: the demo's values in .env and a set that stands
 * for a real server. Each case lays its own values over the demo's and compares the faults, cut
 * down to name and state.
 */
import { readFileSync } from 'node:fs'
import { parseEnv } from 'node:util'
import { expect, test } from 'vitest'
import { serverSettings } from '../tests/package/settings'
import { faultsOf } from './settings'

const demo = parseEnv(readFileSync('.env', 'utf8')) as Record<string, string>
const faults = (settings: object) =>
  faultsOf({ ...demo, ...settings }, demo, ['VITE_', 'PACKAGE_']).map((line) => line.split(':')[0])

// What serverSettings leaves out falls back to the demo's value, so this also fails when a setting
// is forgotten there that must differ from the demo.
test('the settings of a real server pass', () => {
  expect(faults(serverSettings)).toEqual([])
})

test('all of the demo’s are named at once, and nothing that fits any server', () => {
  const named = faults({ VITE_BASE_URL: serverSettings.VITE_BASE_URL })
  expect(named).toContain("VITE_CLIENT_SECRET is still the demo's")
  expect(named).toHaveLength(Object.keys(serverSettings).length - 1)
})

test.each([
  ['VITE_BASE_URL', 'https://studio.example', 'malformed'],
  ['VITE_POLICY_HOST', 'studio.example/', 'malformed'],
  ['VITE_PUBLISH_BASE_URL', 'https://studio.example/publish/', 'malformed'],
  ['VITE_OSS_PATH', '', 'missing'],
  ['VITE_MALL_ORIGINAL_ID', '', undefined],
])('%s "%s" is %s', (name, value, state) => {
  // The whole list is compared, so one wrong value may not bring a second fault with it.
  expect(faults({ ...serverSettings, [name]: value })).toEqual(state ? [`${name} is ${state}`] : [])
})

test('.env explains every setting', () => {
  // A blank is not empty, yet fits no form, so each name that the table knows comes back as
  // malformed. A name in .env without a form gives no line, and the sets differ.
  const unknown = faultsOf(Object.fromEntries(Object.keys(demo).map((name) => [name, ' '])), {}, [''])
  expect(new Set(unknown.map((line) => line.split(' ')[0]))).toEqual(new Set(Object.keys(demo)))
})
