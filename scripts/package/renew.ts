import { createHash } from 'node:crypto'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { isDeepStrictEqual } from 'node:util'
import plist, { type PlistObject } from 'plist'

/** Tests have a folder of their own. */
export const folder = process.env.PACKAGE_FOLDER ?? 'packages'

/**
 * The projects in packages/ are ours and the engineers' alike. Here stands, by file, what the last run wrote: a run
 * changes only what our facts say anew since then, and leaves the rest as it finds it.
 */
const memory = `${folder}/written.json`
/** These projects are older than the memory. */
const isForgotten = existsSync(`${folder}/android`) && !existsSync(memory)
const written: Record<string, unknown> = existsSync(memory) ? JSON.parse(readFileSync(memory, 'utf8')) : {}

function remember(file: string, now: unknown) {
  written[file] = now
  writeFileSync(memory, JSON.stringify(written, null, 2))
}

/** For a folder that is made anew. */
export function forget(project: string) {
  for (const file of Object.keys(written)) if (file.startsWith(`${project}/`)) delete written[file]
}

/** `$&` in what is put stands for what was found: the change adds a line beside it. */
type Change = [find: string | RegExp, put: string]
const addedBy = (put: string) => put.includes('$&') && put.replace('$&', '')

export function renewText(file: string, ...changes: Change[]) {
  const before = (written[file] ?? []) as string[]
  const now = changes.map(([, put]) => put)
  let text = readFileSync(file, 'utf8')

  for (const put of before) {
    const line = !now.includes(put) && addedBy(put)
    if (line) text = text.replaceAll(line, '')
  }
  for (const [find, put] of changes) {
    const line = addedBy(put)
    if (before.includes(put) || (line && text.includes(line))) continue
    if (text.search(find) >= 0) text = text.replace(find, put)
    else if (text.includes(put)) continue
    // A template that has changed must stop the packing, not leave a fact out.
    else if (!before.length && !isForgotten) throw new Error(`${file} has no ${find}`)
    else console.warn(`${file} has no ${find} any more. Write there yourself: ${line || put}`)
  }
  writeFileSync(file, text)
  remember(file, now)
}

const forms = {
  json: { read: JSON.parse, write: (values: unknown) => JSON.stringify(values, null, 2) },
  plist: {
    read: plist.parse,
    write: (values: unknown) => plist.build(values as PlistObject, { indent: '\t' }),
  },
}

/** For a file that consists of values. It is made when there is none. */
export function renewValues(file: string, values: object) {
  const { read, write } = file.endsWith('.json') ? forms.json : forms.plist
  const own = existsSync(file) ? read(readFileSync(file, 'utf8')) : undefined
  // As it will be read the next time: without what is undefined.
  const now = JSON.parse(JSON.stringify(values))
  const next = merge(own, written[file], now)
  if (!isDeepStrictEqual(next, own)) writeFileSync(file, write(next))
  remember(file, now)
}

type Values = Record<string, unknown>

const isRecord = (one: unknown) => typeof one === 'object'
const has = (list: unknown, entry: unknown) =>
  (list as unknown[] | undefined)?.some((one) => isDeepStrictEqual(one, entry))

/** Carries over to `own` what has changed from `before` to `now`. */
function merge(own: unknown, before: unknown, now: unknown): unknown {
  if (isDeepStrictEqual(before, now)) return own
  if (Array.isArray(own) && !own.some(isRecord)) {
    const kept = own.filter((entry) => has(now, entry) || !has(before, entry))
    const added = ((now ?? []) as unknown[]).filter((entry) => !has(before, entry) && !has(own, entry))
    return kept.length + added.length ? [...kept, ...added] : undefined
  }
  if (isRecord(own)) {
    const [old, next] = [before ?? {}, now ?? {}] as Values[]
    const keys = Object.keys({ ...own, ...next })
    const entries = keys.map((key) => [key, merge((own as Values)[key], old![key], next![key])])
    const merged = Object.fromEntries(entries.filter(([, value]) => value !== undefined))
    return Array.isArray(own) ? Object.values(merged) : merged
  }
  return now ?? (isDeepStrictEqual(own, before) ? undefined : own)
}

const markOf = (file: string) => createHash('sha256').update(readFileSync(file)).digest('hex')

/** Draws those that nobody has put another in the place of, nor added. */
export async function renewPictures(
  place: string,
  files: string[],
  draw: (file: string) => Promise<unknown>,
) {
  // Of forgotten ones nobody knows whose they are: they stay.
  const before = (written[`${place}/pictures`] ?? (isForgotten ? {} : undefined)) as
    Record<string, string> | undefined
  const now: Record<string, string> = {}
  for (const file of files) {
    if (before && before[file] !== markOf(file)) continue
    await draw(file)
    now[file] = markOf(file)
  }
  remember(`${place}/pictures`, now)
}
