import type { ChatMessage, ImEvent } from '../src/platform/im.ts'
import type { Studio } from './core.ts'
import { socket } from './socket.ts'

interface Question {
  id: string
  what: 'login' | 'send'
  given: unknown
}

/** The chat service. So far it knows who is there, and takes messages from one member to another. */
export function im(studio: Studio) {
  const { get, post } = studio
  const line = studio.use(socket).channel('im', (data, from) => {
    const { id, what, given } = data as Question
    line.send(from, { id, ...answer(what, given, from) })
  })
  const tell = (to: number, event: ImEvent, data?: unknown) => line.send(to, { event, data })

  function answer(what: Question['what'], given: unknown, from: number) {
    if (what === 'login') {
      const { userID } = given as { userID: string }
      return Number(userID) === from ? { code: 0 } : { code: 70013, message: '签名与用户不符' }
    }
    const message = given as ChatMessage
    if (message.conversationType !== 'C2C') return { code: 10010, message: '群组不存在' }
    tell(Number(message.to), 'MESSAGE_RECEIVED', [{ ...message, from: String(from) }])
    return { code: 0, data: { message } }
  }

  /** The one web socket knows members by their token, and so chat's own signature is just that. */
  get('im/user-sig', ({ member, token }) => member && { user_sig: token })

  /** Demo only: the member logs in on another phone. */
  post('demo/other-phone', ({ member }) => void tell(member.id, 'KICKED_OUT'))
}
