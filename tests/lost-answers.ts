import { replaceTransport } from '@/shell/http'
import type { Studio } from '../server/core.ts'

/** The studio does what some calls ask, but its answers never arrive. Until the function that comes back is called. */
export function loseAnswers(studio: Studio, path: RegExp, how: 'lost' | 504 = 'lost') {
  return replaceTransport(async (url, init) => {
    const answer = await studio.app.request(url, init)
    if (!path.test(url)) return answer
    if (how === 'lost') throw new TypeError('Failed to fetch')
    return new Response('Gateway Timeout', { status: how })
  })
}
