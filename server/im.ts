import type { ChatMessage, Conversation, ImEvent, OwnProfile } from '../src/platform/im.ts'
import type { Studio } from './core.ts'
import { socket } from './socket.ts'
import { classOf } from './timetable.ts'

interface Question {
  id: string
  what: 'login' | 'profile' | 'conversation' | 'read' | 'send'
  given: unknown
}

/**
 * The chat service. So far it knows who is there and what each live class's group is called, and takes messages
 * from one member to another.
 */
export function im(studio: Studio) {
  const { get, post } = studio
  const profiles = new Map<number, OwnProfile>()
  const line = studio.use(socket).channel('im', (data, from) => {
    const { id, what, given } = data as Question
    line.send(from, { id, ...answer(what, given, from) })
  })
  const tell = (to: number, event: ImEvent, data?: unknown) => line.send(to, { event, data })

  function answer(what: Question['what'], given: unknown, from: number) {
    switch (what) {
      case 'login': {
        const { userID } = given as { userID: string }
        return Number(userID) === from ? { code: 0 } : { code: 70013, message: '签名与用户不符' }
      }
      case 'profile':
        profiles.set(from, given as OwnProfile)
        return { code: 0 }
      case 'conversation':
        return describe((given as Conversation).conversationID)
      case 'read':
        // Messages aren't kept, so none is unread.
        return { code: 0 }
      case 'send':
        return deliver(given as ChatMessage, from)
    }
  }

  function describe(conversationID: string) {
    const groupID = conversationID.replace(/^GROUP/, '')
    const plan = classOf(groupID)
    if (!plan?.online) return { code: 10010, message: '群组不存在' }
    const groupCustomField = [{ key: 'RoomName', value: plan.course.name }]
    const conversation: Conversation = { conversationID, groupProfile: { groupID, groupCustomField } }
    return { code: 0, data: { conversation } }
  }

  function deliver(message: ChatMessage, from: number) {
    if (message.conversationType !== 'C2C') return { code: 10010, message: '群组不存在' }
    const { nick, avatar } = profiles.get(from) ?? {}
    tell(Number(message.to), 'MESSAGE_RECEIVED', [{ ...message, from: String(from), nick, avatar }])
    return { code: 0, data: { message } }
  }

  /** The one web socket knows members by their token, and so chat's own signature is just that. */
  get('im/user-sig', ({ member, token }) => member && { user_sig: token })

  /** Demo only: the member logs in on another phone. */
  post('demo/other-phone', ({ member }) => void tell(member.id, 'KICKED_OUT'))
}
