import { readdirSync } from 'node:fs'
import type { Plugin } from 'vite'

const own = 'virtual:pages'

const areas = () => readdirSync(new URL('../src/pages', import.meta.url))

/** Page files begin with a small letter; the components beside them with a capital. */
const tableOf = (area: string) => `export default import.meta.glob('/src/pages/${area}/**/[a-z]*.vue')`

function allTables() {
  const entries = areas().map((area) => `'${area}': () => import('${own}/${area}')`)
  return `export default { ${entries.join()} }`
}

/**
 * The names of all files that the pages need weigh a tenth of the start. So each area has a table of its own, which
 * comes with the first of its pages, and the start only knows where the tables are.
 */
export function pageTables(): Plugin {
  return {
    name: 'page-tables',
    resolveId: { filter: { id: /^virtual:pages/ }, handler: (id) => `\0${id}` },
    load: {
      filter: { id: /^\0virtual:pages/ },
      handler(id) {
        const [, area] = id.split('/')
        return area ? tableOf(area) : allTables()
      },
    },
  }
}
