import type { Studio } from './core.ts'

interface Entry {
  at: number
  run: (at: number) => void
}

/**
 * What the studio does by itself after a while. Nothing runs in the background: whoever asks the server something
 * first makes it catch up, each thing in its turn and told the moment at which it was due.
 */
export function agenda({ app, now }: Studio) {
  const entries: Entry[] = []

  function catchUp() {
    for (;;) {
      const next = entries.reduce<Entry | undefined>((a, b) => (a && a.at <= b.at ? a : b), undefined)
      if (!next || next.at > now()) return
      entries.splice(entries.indexOf(next), 1)
      next.run(next.at)
    }
  }

  app.use(async (_, next) => {
    catchUp()
    await next()
  })

  return { at: (at: number, run: Entry['run']) => void entries.push({ at, run }) }
}
