import { randomUUID } from 'node:crypto'
import { sessions } from './account/sessions.ts'
import type { Studio } from './core.ts'

/** One open socket. */
interface Phone {
  send(text: string): void
  /** The object store, under the name by which this phone knows the server. */
  store: string
}

/** The one socket that a message came by, within its channel. */
export interface Line {
  send(data: unknown): void
  onClose(fn: () => void): void
}

type Receive = (data: unknown, from: number, line: Line) => void

/** Only these fields name files; what people write stays as it is. */
const fileField = /^(avatar|url|\w+Url)$/

function write({ send, store }: Phone, channel: string, data: unknown) {
  const withAddress = (key: string, value: unknown) =>
    typeof value === 'string' && fileField.test(key) ? value.replace(/^oss:\/\//, store) : value
  send(JSON.stringify({ channel, data }, withAddress))
}

/**
 * The web socket, shared by everything that comes unasked. Its messages name a channel:
 *
 *     const line = studio.use(socket).channel('chat', (data, from) => line.send(friendOf(from), data))
 */
export function socket(studio: Studio) {
  const { memberOf, holderOf } = studio.use(sessions)
  const channels = new Map<string, Receive>()
  /** By the member's id; somebody may hold two phones. */
  const phones = new Map<number, Set<Phone>>()
  /** The token that each was given for. */
  const signatures = new Map<string, string>()

  const signer = (signature: string) => holderOf(signatures.get(signature) ?? '') ?? memberOf(signature)

  return {
    /** A signature opens the socket for as long as the token's session lasts, so a line can come back hours later. */
    sign(token: string) {
      const signature = randomUUID()
      signatures.set(signature, token)
      return signature
    },
    signer,

    channel(name: string, receive: Receive) {
      channels.set(name, receive)
      const isThere = (member: number) => !!phones.get(member)?.size
      return {
        isThere,
        /** False when the member isn't there. */
        send(to: number, data: unknown): boolean {
          phones.get(to)?.forEach((phone) => write(phone, name, data))
          return isThere(to)
        },
      }
    },

    /** A member's app connects. Nothing comes back for an invalid signature. */
    connect(signature: string, send: Phone['send'], origin = 'http://localhost') {
      const member = signer(signature)
      if (!member) return
      const phone = { send, store: `${origin}/api/oss/` }
      const own = phones.get(member.id) ?? new Set()
      phones.set(member.id, own.add(phone))
      const endings: (() => void)[] = []
      const lineOf = (channel: string): Line => ({
        send: (data) => write(phone, channel, data),
        onClose: (fn) => void endings.push(fn),
      })
      return {
        /** Never throws: nothing that an app says may end the server. */
        receive(text: string) {
          // The session may have ended since the line was opened.
          if (!signer(signature)) return
          try {
            const { channel, data } = JSON.parse(text) as { channel: string; data: unknown }
            channels.get(channel)?.(data, member.id, lineOf(channel))
          } catch (error) {
            studio.report(error)
          }
        },
        close() {
          own.delete(phone)
          endings.splice(0).forEach((end) => end())
        },
      }
    },
  }
}
