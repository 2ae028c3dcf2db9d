import { replaceTransport } from '@/shell/http'
import type { Studio } from '../server/core.ts'

/**
 * The answers to some calls never arrive, or a gateway's in their place. The studio does what was asked, but where
 * it is late only when the function that comes back is called, which mends the line.
 */
export function loseAnswers(studio: Studio, path: RegExp, how: 'lost' | 504 | 'late' = 'lost') {
  const waiting: (() => unknown)[] = []
  const restore = replaceTransport(async (url, init) => {
    const arrive = async () => studio.app.request(url, init)
    if (!path.test(url)) return arrive()
    if (how === 'late') waiting.push(arrive)
    else await arrive()
    if (how === 'lost') throw new TypeError('Failed to fetch')
    return new Response('Gateway Timeout', { status: 504 })
  })
  return async () => {
    restore()
    for (const arrive of waiting.splice(0)) await arrive()
  }
}
