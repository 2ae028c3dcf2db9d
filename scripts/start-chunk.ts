import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'

interface Modules {
  getModuleInfo(id: string): { importedIds: readonly string[] } | null
}

const begins = ['main.ts', 'pages/index/index.vue'].map((file) =>
  fileURLToPath(new URL(`../src/${file}`, import.meta.url)),
)

/** Everything up to a usable home travels in one file: fifty small ones take longer to start and pack worse. */
export function startChunk(): Plugin {
  let start: Set<string> | undefined

  function name(id: string, modules: Modules) {
    if (!start) {
      start = new Set(begins)
      // A set that grows is walked to its end.
      for (const one of start) modules.getModuleInfo(one)?.importedIds.forEach((next) => start!.add(next))
    }
    return start.has(id) ? 'start' : null
  }

  return {
    name: 'start-chunk',
    apply: 'build',
    config: () => ({
      build: { rolldownOptions: { output: { codeSplitting: { groups: [{ name, debugName: 'start' }] } } } },
    }),
    generateBundle: {
      order: 'post',
      handler(_, bundle) {
        for (const file of Object.values(bundle)) {
          if (file.type !== 'chunk' || file.name !== 'start') continue
          // Chromium then compiles all of it while it arrives, not piece by piece while the member waits.
          file.code = `//# allFunctionsCalledOnLoad\n${file.code}`
        }
      },
    },
  }
}
