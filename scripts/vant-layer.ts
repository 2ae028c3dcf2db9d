import type { Plugin } from 'vite'

/**
 * Vant's styles arrive with the first page that needs them, after our own, and would win by that alone. In a layer
 * they stand behind: a utility class on one of Vant's controls always counts.
 */
export function vantLayer(): Plugin {
  return {
    name: 'vant-layer',
    enforce: 'pre',
    transform: {
      filter: { id: /\/node_modules\/vant\/.*\.css$/ },
      handler: (code) => ({ code: `@layer vant {\n${code}\n}`, map: null }),
    },
  }
}
