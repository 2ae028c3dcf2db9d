import { readFileSync } from 'node:fs'
import { gzipSync } from 'node:zlib'
import { outDir } from './app.js'

/** Players, chat, rooms, editor and scanner: they may weigh 60 kB, all other pages 25. */
const heavy = [
  'meditate/audio',
  'shortvideo/node/index',
  'shortvideo/play/index',
  'stalking/play/index',
  'stalking/play/stalking',
  'stalking/play/weixin',
  'video/detail/index',
  'TUIKit/TUIPages/TUIChat/index',
  'TUIKit/TUIPages/TUIChat/roomIndex',
  'room/index',
  'room/manager',
  'room/open-class',
  'room/user',
  'activity/upload-artwork/index',
  'users/scan_code/index',
]

const weightOf = (bodies) => bodies.reduce((sum, body) => sum + gzipSync(body).length / 1000, 0)

/** Without what home fetches ahead afterwards: that is part of the further pages' weight. */
const filesAtHome = ({ page, usableAt }) =>
  page.evaluate(
    (until) =>
      performance
        .getEntriesByType('resource')
        .filter(({ startTime }) => startTime < until)
        .map(({ name }) => new URL(name).pathname.slice(1)),
    usableAt,
  )

/** What each page needs beyond home, from the build's own record; the heaviest first. */
function weighPages(atHome) {
  const manifest = JSON.parse(readFileSync(`${outDir}/.vite/manifest.json`, 'utf8'))
  const keys = Object.keys(manifest)

  function weigh(key, route) {
    const table = keys.find((one) => one.endsWith(`virtual:pages/${route.split('/')[0]}`))
    const chunks = new Set([table, key])
    for (const chunk of chunks) manifest[chunk].imports?.forEach((next) => chunks.add(next))
    const files = new Set(
      [...chunks].flatMap((chunk) => [manifest[chunk].file, ...(manifest[chunk].css ?? [])]),
    )
    const further = [...files].filter((file) => !atHome.includes(file))
    return weightOf(further.map((file) => readFileSync(`${outDir}/${file}`)))
  }

  return keys
    .flatMap((key) => {
      const [, route] = /^src\/pages\/(.*\/[a-z][^/]*)\.vue$/.exec(key) ?? []
      return route ? { route, weight: weigh(key, route) } : []
    })
    .sort((a, b) => b.weight - a.weight)
}

/** The three heaviest, and every other one that is too heavy. */
const figuresOf = (pages, limit) =>
  pages
    .filter(({ weight }, place) => place < 3 || weight > limit)
    .map(({ route, weight }) => [`script and style of ${route}`, weight, limit, 'kB'])

export async function* bytes({ openPhone }) {
  const phone = await openPhone()
  const bodies = await Promise.all(phone.code.map((answer) => answer.body()))
  yield ['HTML, script and style until home is usable, gzip', weightOf(bodies), 110, 'kB']

  const pages = weighPages(await filesAtHome(phone))
  await phone.close()
  const heavyPages = pages.filter(({ route }) => heavy.includes(route))
  const otherPages = pages.filter(({ route }) => !heavy.includes(route))
  yield* figuresOf(otherPages, 25)
  yield* figuresOf(heavyPages, 60)
}
