import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import UnoCSS from 'unocss/vite'
import Components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vitest/config'
import { chunks } from './scripts/chunks.ts'
import { pageIcons } from './scripts/page-icons.ts'
import { pageTables } from './scripts/page-tables.ts'
import { checkSettings } from './scripts/settings.ts'
import { vantStyles } from './scripts/vant-styles.ts'
import { studioServer } from './server/vite-plugin.ts'

const port = Number(process.env.PORT) || 5173
const src = (path: string) => fileURLToPath(new URL(`./src/${path}`, import.meta.url))

/** By the control's own path: Vant's index would tie all of them together. */
function vant(tag: string) {
  const [, name] = /^Van([A-Z]\w+)$/.exec(tag) ?? []
  if (!name) return undefined
  const folder = name.replace(/\B[A-Z]/g, '-$&').toLowerCase()
  return { from: `vant/es/${folder}`, sideEffects: `vant/es/${folder}/style/index` }
}

export default defineConfig({
  // Servers on different ports run side by side, each with a cache of its own.
  cacheDir: `node_modules/.vite/${port}`,
  plugins: [
    vue(),
    UnoCSS(),
    pageIcons(),
    pageTables(),
    vantStyles(),
    chunks(),
    // Only Vant's controls are found by their tag; our own are imported by name, since several look alike.
    Components({ dirs: [], dts: false, resolvers: [vant] }),
    studioServer(),
    checkSettings(),
  ],
  resolve: {
    alias: [
      { find: /^@\//, replacement: src('') },
      // Vant's controls bring an icon font of 28 kB each time; theirs are drawn as all others are (scripts/vant-styles.ts).
      { find: /^\.\.\/\.\.\/icon\/index\.css$/, replacement: src('shell/vant-icon.css') },
    ],
  },
  // Packed anew for each control that a page needs first, it would start the whole app again each time.
  optimizeDeps: {
    entries: ['index.html', 'src/pages/**/[a-z]*.vue', 'tests/ground/index.html'],
    exclude: ['vant'],
    include: ['vant > @vant/use', 'vant > @vant/popperjs'],
  },
  server: { port, strictPort: true, watch: { ignored: ['**/packages/**'] } },
  preview: { port, strictPort: true },
  // Neither Vant nor we write components the old way.
  define: { __VUE_OPTIONS_API__: false },
  build: {
    // The oldest phones that the app runs on; package.json names them to the linter.
    target: ['chrome102', 'ios15.5'],
    reportCompressedSize: false,
  },
  test: {
    environment: 'happy-dom',
    // From 25 on, Node's own `localStorage` would hide the one of the tests' browser. Node 20 refuses the flag.
    execArgv: ['--no-experimental-webstorage'].filter((flag) =>
      process.allowedNodeEnvironmentFlags.has(flag),
    ),
    include: ['{src,server,scripts}/**/*.test.ts'],
    restoreMocks: true,
    silent: 'passed-only',
    // In the app a step that can't be taken, and that nobody catches, is one line in the log.
    onUnhandledError: (error) => error.name !== 'NavigationError',
  },
})
