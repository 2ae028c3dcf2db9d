import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'
import { iconUrl } from './icon-sheet.ts'

/** The looks of our theme, under Vant's names. */
const ours: Record<string, string> = {
  '--van-primary-color': 'var(--accent)',
  '--van-danger-color': 'var(--owed)',
  '--van-text-color': 'var(--ink)',
  '--van-text-color-2': 'var(--second)',
  '--van-text-color-3': 'var(--faint)',
  '--van-border-color': 'var(--line)',
  '--van-background': 'var(--page)',
  '--van-calendar-selected-day-color': 'var(--on-accent)',
}

/** What Vant's controls call their icons, and ours for them. */
const icons = {
  arrow: 'caret-right',
  'arrow-left': 'caret-left',
  'arrow-up': 'caret-up',
  'arrow-down': 'caret-down',
  clear: 'x-circle-fill',
  close: 'x-circle-fill',
  cross: 'x',
  photo: 'image',
  'photo-fail': 'image-broken',
  success: 'check',
}

const drawings = Object.entries(icons)
  .map(([name, icon]) => `.van-icon-${name} { --drawing: ${iconUrl(icon)} }`)
  .join('\n')

const variables = /:root,:host\{([^}]*)\}/g

function readVariables() {
  const vant = fileURLToPath(new URL('../node_modules/vant/es/', import.meta.url))
  const sheets = ['style/base.css', ...readdirSync(vant).map((control) => `${control}/index.css`)]
  const found: Record<string, string> = {}
  for (const sheet of sheets.map((name) => vant + name).filter(existsSync)) {
    for (const [, list = ''] of readFileSync(sheet, 'utf8').matchAll(variables)) {
      for (const [, name, value] of list.matchAll(/(--[\w-]+):\s*([^;]+)/g)) found[name!] = value!
    }
  }
  return { ...found, ...ours }
}

/**
 * Vant's styles arrive with the first page that needs them, after our own. In a layer they stand behind: a utility
 * class on one of its controls always counts. And their variables are filled in here, since each one that a late style
 * sheet declares for the whole app styles every element of it anew.
 */
export function vantStyles(): Plugin {
  const values = readVariables()
  const fill = (css: string): string =>
    css.replace(/var\((--van-[\w-]+)\)/g, (use, name: string) => (values[name] ? fill(values[name]) : use))

  return {
    name: 'vant-styles',
    enforce: 'pre',
    load: {
      filter: { id: /\/src\/shell\/vant-icon\.css$/ },
      handler: (file) => readFileSync(file, 'utf8') + drawings,
    },
    transform: {
      filter: { id: /\/node_modules\/vant\/.*\.css$/ },
      handler: (code) => ({ code: `@layer vant {\n${fill(code.replace(variables, ''))}\n}`, map: null }),
    },
  }
}
