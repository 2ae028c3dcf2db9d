import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import type { Plugin } from 'vite'

const own = 'virtual:icons/'
const side = 256

/** The family's drawings, by name. All of them are of one size and one colour. */
function readFamily() {
  const file = createRequire(import.meta.url).resolve('@iconify-json/ph/icons.json')
  return (JSON.parse(readFileSync(file, 'utf8')) as { icons: Record<string, { body: string }> }).icons
}

/**
 * Each file brings the drawings of the icons that it names (`i-ph-heart`). In the style sheet of the whole app they
 * would all have to arrive before its first page shows. They lie under each other in one picture, since browsers take
 * long to open one.
 */
export function pageIcons(): Plugin {
  let family: ReturnType<typeof readFamily> | undefined

  function sheet(names: string[]) {
    family ??= readFamily()
    const drawings = names.map(
      (name, index) => `<g transform="translate(0 ${index * side})">${family![name]!.body}</g>`,
    )
    const picture = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${side} ${side * names.length}">${drawings.join('')}</svg>`
    const all = names.map((name) => `.i-ph-${name}`)
    const places = all.map(
      (icon, index) => `:where(${icon}){mask-position:0 ${(100 * index) / (names.length - 1)}%}`,
    )
    // Without weight of its own: utility classes size and colour an icon, whichever sheet comes last.
    return (
      `:where(${all.join()}){display:inline-block;vertical-align:middle;width:1em;height:1em;background:currentColor;` +
      `mask:url("data:image/svg+xml,${encode(picture)}") 0 0/100% ${100 * names.length}% no-repeat}` +
      places.slice(1).join('')
    )
  }

  return {
    name: 'page-icons',
    transform: {
      filter: { id: /\/src\/.*\.(vue|ts)$/, code: 'i-ph-' },
      handler(code) {
        const names = [...new Set(code.match(/(?<=\bi-ph-)[a-z0-9-]+/g))]
          .filter((name) => name in (family ??= readFamily()))
          .sort()
        // Below the code, whose lines stay where they are.
        return names.length
          ? { code: `${code}\nimport '${own}${names.join('+')}.css'`, map: null }
          : undefined
      },
    },
    resolveId: { filter: { id: /^virtual:icons/ }, handler: (id) => `\0${id}` },
    load: {
      filter: { id: /^\0virtual:icons/ },
      handler: (id) => sheet(id.slice(own.length + 1, -'.css'.length).split('+')),
    },
  }
}

const encode = (svg: string) => svg.replaceAll('"', "'").replace(/[%#<>{}]/g, encodeURIComponent)
