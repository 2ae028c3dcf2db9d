import { fileURLToPath } from 'node:url'

interface Modules {
  getModuleInfo(id: string): { importedIds: readonly string[] } | null
}

const begins = ['main.ts', 'pages/index/index.vue'].map((file) =>
  fileURLToPath(new URL(`../src/${file}`, import.meta.url)),
)

/** Everything up to a usable home travels in one file: fifty small ones take longer to start and pack worse. */
export function startChunk() {
  let start: Set<string> | undefined

  return (id: string, modules: Modules) => {
    if (!start) {
      start = new Set(begins)
      // A set that grows is walked to its end.
      for (const one of start) modules.getModuleInfo(one)?.importedIds.forEach((next) => start!.add(next))
    }
    return start.has(id) ? 'start' : null
  }
}
