import type { News, NewsData } from '../../src/platform/chat/browser/wire.ts'
import type { Studio } from '../core.ts'
import { socket } from '../socket.ts'

type Answer = (question: unknown, from: string) => unknown

/** The chat's channel of the socket. News is numbered and kept, so that a phone can catch up after a lost line. */
export function news(studio: Studio) {
  const logs = new Map<string, News[]>()
  let answer: Answer | undefined
  const line = studio
    .use(socket)
    .channel('im', (data, from, asker) => asker.send(answer?.(data, String(from))))

  function logOf(userID: string) {
    if (!logs.has(userID)) logs.set(userID, [])
    return logs.get(userID)!
  }

  return {
    answerWith: (given: Answer) => void (answer = given),

    tell<Event extends keyof NewsData>(userID: string, event: Event, data: NewsData[Event]) {
      const log = logOf(userID)
      const entry = { event, data, number: log.length + 1 } as News
      log.push(entry)
      line.send(Number(userID), entry)
    },
    /** For what only counts now: it isn't kept, nor worked out for somebody who is away. */
    tellIfThere<Event extends keyof NewsData>(userID: string, event: Event, data: () => NewsData[Event]) {
      if (line.isThere(Number(userID))) line.send(Number(userID), { event, data: data() })
    },
    /** Without a number the member has just come, and has missed nothing. */
    since(userID: string, number?: number) {
      const log = logOf(userID)
      return { missed: log.slice(number ?? log.length), number: log.length }
    },
  }
}
