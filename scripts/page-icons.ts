import { basename } from 'node:path'
import type { Plugin } from 'vite'
import { drawIcons, isIcon } from './icon-sheet.ts'

const own = 'virtual:icons/'

/** Stands in a style sheet of the build until all icons of that sheet are known. */
const mark = (names: string[]) => `:where(.i-ph){--icons_${names.join('_')}:0}`
const marks = /:where\(\.i-ph\)\{([^}]*)\}/g

/**
 * Each file brings the icons that it names (`i-ph-heart`). In the style sheet of the whole app they would all have to
 * arrive before its first page shows.
 */
export function pageIcons(): Plugin {
  let isBuild = false

  return {
    name: 'page-icons',
    configResolved({ command }) {
      isBuild = command === 'build'
    },
    transform: {
      filter: { id: /\/src\/.*\.(vue|ts)$/, code: 'i-ph-' },
      handler(code, file) {
        const names = [...new Set(code.match(/(?<=\bi-ph-)[a-z0-9-]+/g))].filter(isIcon)
        if (!names.length) return undefined
        // Named after its file, it travels with it. One that two files shared would be a request of its own.
        const sheet = `${own}${isBuild ? `${file.split('?')[0]}/` : ''}${names.join('+')}.css`
        // Below the code, whose lines stay where they are.
        return { code: `${code}\nimport '${sheet}'`, map: null }
      },
    },
    resolveId: { filter: { id: /^virtual:icons/ }, handler: (id) => `\0${id}` },
    load: {
      filter: { id: /^\0virtual:icons/ },
      handler(id) {
        const names = basename(id, '.css').split('+')
        return isBuild ? mark(names) : drawIcons(names)
      },
    },
    generateBundle(_, bundle) {
      const sheets = Object.values(bundle).filter(
        (file) => file.type === 'asset' && file.fileName.endsWith('.css'),
      )
      // What the start brings is there for every page.
      const start = sheets.findIndex(({ fileName }) => fileName.includes('/start-'))
      const known = new Set<string>()
      for (const sheet of [...sheets.splice(start, 1), ...sheets]) {
        if (sheet.type !== 'asset') continue
        const names = new Set<string>()
        const css = String(sheet.source).replace(marks, (_rule, body: string) => {
          for (const [, list = ''] of body.matchAll(/--icons_([\w-]+)/g)) {
            list.split('_').forEach((name) => known.has(name) || names.add(name))
          }
          return ''
        })
        sheet.source = css + drawIcons([...names].sort())
        if (!known.size) names.forEach((name) => known.add(name))
        if (sheet.source.includes('{')) continue
        // All its icons came with the start: nobody need ask for it.
        delete bundle[sheet.fileName]
        for (const file of Object.values(bundle)) {
          if (file.type === 'chunk') file.viteMetadata?.importedCss.delete(sheet.fileName)
        }
      }
    },
  }
}
