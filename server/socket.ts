import type { Studio } from './core.ts'
import { sessions } from './account/sessions.ts'

type Send = (text: string) => void
type Receive = (data: unknown, from: number, line: Line) => void

/** The one socket that a message came by, within its channel. */
export interface Line {
  send(data: unknown): void
  onClose(fn: () => void): void
}

/**
 * One web socket for each running app, shared by everything that comes unasked. Its messages name a channel:
 *
 *     const line = studio.use(socket).channel('chat', (data, from) => line.send(friendOf(from), data))
 */
export function socket(studio: Studio) {
  const { memberOf } = studio.use(sessions)
  const channels = new Map<string, Receive>()
  /** By the member's id; somebody may hold two phones. */
  const lines = new Map<number, Set<Send>>()

  return {
    channel(name: string, receive: Receive) {
      channels.set(name, receive)
      return {
        /** False when the member isn't there. */
        send(to: number, data: unknown): boolean {
          const open = lines.get(to) ?? []
          for (const send of open) send(JSON.stringify({ channel: name, data }))
          return [...open].length > 0
        },
      }
    },
    /** A member's app connects. Nothing comes back for an invalid token. */
    connect(token: string, send: Send) {
      const member = memberOf(token)
      if (!member) return
      const own = lines.get(member.id) ?? new Set()
      lines.set(member.id, own.add(send))
      const endings: (() => void)[] = []
      const lineOf = (channel: string): Line => ({
        send: (data) => send(JSON.stringify({ channel, data })),
        onClose: (fn) => void endings.push(fn),
      })
      return {
        /** Never throws: nothing that an app says may end the server. */
        receive(text: string) {
          try {
            const { channel, data } = JSON.parse(text) as { channel: string; data: unknown }
            channels.get(channel)?.(data, member.id, lineOf(channel))
          } catch (error) {
            studio.report(error)
          }
        },
        close() {
          own.delete(send)
          endings.splice(0).forEach((end) => end())
        },
      }
    },
  }
}
