import { fileURLToPath } from 'node:url'

interface Modules {
  getModuleInfo(id: string): { importedIds: readonly string[] } | null
}

const src = (file: string) => fileURLToPath(new URL(`../src/${file}`, import.meta.url))
const main = src('main.ts')

/** Everything up to a usable home travels in one file: fifty small ones take longer to start and pack worse. */
export function startChunk() {
  let start: Set<string> | undefined

  return (id: string, modules: Modules) => {
    if (!start) {
      start = new Set([main, src('pages/index/index.vue')])
      // A set that grows is walked to its end.
      for (const one of start) modules.getModuleInfo(one)?.importedIds.forEach((next) => start!.add(next))
      // It waits for the first page, which must not wait for it in turn.
      start.delete(main)
    }
    return start.has(id) ? 'start' : null
  }
}
