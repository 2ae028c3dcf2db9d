import { onTestFinished } from 'vitest'
import { createImClient } from '@/platform/chat/browser/im-client'
import type { ChatMessage, ImClient } from '@/platform/chat/im'
import { replaceSocket, type Socket } from '@/platform/chat/line'
import type { DemoName } from '../server/account/data/members.ts'
import { members } from '../server/account/members.ts'
import { sessions } from '../server/account/sessions.ts'
import type { Studio } from '../server/core.ts'
import { socket } from '../server/socket.ts'

/** The studio's web socket in memory, for the length of one test: the app's own client and others reach it. */
export function useSockets(studio: Studio) {
  const hub = studio.use(socket)
  const cutters = new Set<() => void>()

  const wires = {
    /** No line opens. */
    isDown: false,
    /** What the server says is lost on the way. */
    isDeaf: false,
    /** Ends all open lines; their clients dial again. */
    cut: () => cutters.forEach((cut) => cut()),

    /** Another phone, logged in to chat. */
    async phoneOf(name: DemoName) {
      const member = studio.use(members).demo[name]
      const client = createImClient()
      const userSig = hub.sign(studio.use(sessions).start(member).access_token)
      await client.login({ userID: String(member.id), userSig })
      onTestFinished(() => void client.logout().catch(() => undefined))
      return client
    },
  }

  function connect(url: URL) {
    const raise = (handler: 'onopen' | 'onmessage' | 'onclose', event: object) =>
      queueMicrotask(() => line[handler]?.call(line as WebSocket, event as never))
    const hear = (data: string) => !wires.isDeaf && raise('onmessage', { data })
    const app = wires.isDown ? undefined : hub.connect(url.searchParams.get('token')!, hear)
    const line: Socket = {
      onopen: null,
      onmessage: null,
      onclose: null,
      send: (text) => void (cutters.has(cut) && app?.receive(String(text))),
      close: cut,
    }
    function cut() {
      cutters.delete(cut)
      app?.close()
      raise('onclose', { code: app || wires.isDown ? 1006 : 4401 })
    }
    cutters.add(cut)
    if (app) raise('onopen', {})
    else cut()
    return line
  }

  onTestFinished(replaceSocket(connect))
  return wires
}

/** Sends a text to a conversation such as "C2C2" or "GROUP77". */
export async function say(client: ImClient, conversationID: string, text: string) {
  const conversationType = conversationID.startsWith('C2C') ? 'C2C' : 'GROUP'
  const to = conversationID.slice(conversationType.length)
  const message = client.createTextMessage({ to, conversationType, payload: { text }, needReadReceipt: true })
  return (await client.sendMessage(message)).data.message
}

export const textsOf = (messages: ChatMessage[]) =>
  messages.flatMap(({ type, payload }) => (type === 'TIMTextElem' ? payload.text : []))
