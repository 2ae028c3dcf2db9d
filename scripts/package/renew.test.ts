/*
 * Runs the three renewing functions of ./renew on small files in a temporary folder, and in
 * between changes those files as an engineer would. The module reads its memory once, on import,
 * and finds its files from the working directory, so every test first enters a fresh folder and
 * then imports it anew.
 */
import { mkdirSync, mkdtempSync, readFileSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { beforeEach, expect, test, vi } from 'vitest'

let files: typeof import('./renew')
beforeEach(async () => {
  const home = process.cwd()
  process.chdir(mkdtempSync(join(tmpdir(), 'packages-')))
  mkdirSync('packages')
  // Otherwise the import would give back the module of the test before, with its memory still
  // filled.
  vi.resetModules()
  files = await import('./renew')
  return () => process.chdir(home)
})

const read = (file: string) => readFileSync(file, 'utf8')
/** What an engineer does between two runs. */
const edit = (file: string, find: string, put: string) => writeFileSync(file, read(file).replace(find, put))

test('a text gets what the facts say anew, loses what they no longer say, and keeps what an engineer wrote', () => {
  const file = 'packages/manifest'
  const say = (version: number, ...permissions: string[]) =>
    files.renewText(
      file,
      [/version \d+/, `version ${version}`],
      ...permissions.map((name): [string, string] => ['end', `use ${name}\n$&`]),
    )
  writeFileSync(file, 'version 1\nuse internet\nend')
  // Contacts is said only in this first run, so the second takes its line out. Internet was there
  // before and never said, so it stays.
  say(2, 'camera', 'contacts')
  edit(file, 'use camera', 'sign release\nuse camera')
  edit(file, 'end', 'use album\nend')
  // Album already stands in the file by the engineer's hand and isn't added twice; place is new
  // and goes in before the end.
  say(3, 'camera', 'album', 'place')
  expect(read(file)).toBe('version 3\nuse internet\nsign release\nuse camera\nuse album\nuse place\nend')
})

test('a place that is missing stops the first run; later an engineer has taken it over, and is told', () => {
  const file = 'packages/build.gradle'
  const say = (version: number) => files.renewText(file, [/version \d+/, `version ${version}`])
  writeFileSync(file, 'nothing')
  expect(() => say(1)).toThrow('packages/build.gradle has no /version')

  // The error came before anything was remembered, so the next call still counts as a first run.
  writeFileSync(file, 'version 0')
  say(1)
  edit(file, 'version 1', 'version fromGit()')
  const told = vi.spyOn(console, 'warn').mockReturnValue()
  // What was put last time is skipped before its place is looked for, so nobody is warned yet.
  say(1)
  expect(told).not.toHaveBeenCalled()
  say(2)
  expect(told.mock.calls).toEqual([[expect.stringContaining('version 2')]])
})

test('of values, too, only what the facts say anew is carried over', () => {
  const file = 'packages/config.json'
  files.renewValues(file, {
    modes: ['audio', 'voip'],
    types: [{ schemes: ['old'] }],
    text: 'old',
    links: { host: 'a' },
    gone: 1,
    taken: 2,
  })
  const own = {
    modes: ['push', 'audio', 'voip'],
    types: [{ role: 'Editor', schemes: ['old'] }, { schemes: ['vendor'] }],
    text: 'old',
    links: { host: 'a', path: 'b' },
    gone: 1,
    taken: 3,
  }
  writeFileSync(file, JSON.stringify(own))
  // In modes, voip goes because only the last run had it, push stays and place is added. Lists of
  // objects are merged by position, so the role of the first type survives. Gone still has the
  // value last written and is dropped; taken was changed from 2 to 3 and stays.
  files.renewValues(file, { modes: ['audio', 'place'], types: [{ schemes: ['new'] }], text: 'new' })
  expect(JSON.parse(read(file))).toEqual({
    modes: ['push', 'audio', 'place'],
    types: [{ role: 'Editor', schemes: ['new'] }, { schemes: ['vendor'] }],
    text: 'new',
    links: { path: 'b' },
    taken: 3,
  })
})

test('projects that are older than the memory keep what an engineer did to them', async () => {
  // An android folder without written.json marks the projects as older. That is decided on import,
  // hence the second one here.
  mkdirSync('packages/android')
  vi.resetModules()
  files = await import('./renew')
  const [style, config, icon] = ['packages/style', 'packages/config.json', 'packages/icon.png']
  writeFileSync(style, 'Light')
  writeFileSync(config, JSON.stringify({ modes: ['push', 'audio'], own: 1 }))
  writeFileSync(icon, 'the designer’s')

  files.renewText(style, ['DayNight', 'Light'])
  files.renewValues(config, { modes: ['audio', 'place'] })
  await files.renewPictures('packages', [icon], async () => writeFileSync(icon, 'ours'))
  expect(read(style)).toBe('Light')
  expect(JSON.parse(read(config))).toEqual({ modes: ['push', 'audio', 'place'], own: 1 })
  expect(read(icon)).toBe('the designer’s')
})
