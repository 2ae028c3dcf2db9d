import { replaceTransport } from '@/shell/http'
import type { Studio } from '../server/core.ts'

/** The studio does what some calls ask, but its answers never arrive. The function that comes back mends the line. */
export const loseAnswers = (studio: Studio, path: RegExp) =>
  replaceTransport(async (url, init) => {
    const answer = await studio.app.request(url, init)
    if (path.test(url)) throw new TypeError('Failed to fetch')
    return answer
  })
