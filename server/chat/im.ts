import type {
  ChatMessage,
  Conversation,
  GroupChange,
  GroupProfile,
  ImEvent,
  OwnProfile,
} from '../../src/platform/chat/im.ts'
import type { Studio } from '../core.ts'
import { members } from '../account/members.ts'
import { socket } from '../socket.ts'
import { classOf } from '../booking/timetable.ts'

interface Question {
  id: string
  what: 'login' | 'profile' | 'conversation' | 'join' | 'group' | 'read' | 'send'
  given: unknown
}

/** The studio's own groups; `.env` tells the app the same ids. */
const studioGroups = [1, 2, 3, 4, 5].map((n) => `@TGS#demo${n}`)

const noGroup = { code: 10010, message: '群组不存在' }

/**
 * The chat service. So far it knows who is there and what the studio's own groups and those of the live classes
 * are called, and takes messages from one member to another.
 */
export function im(studio: Studio) {
  const { get, post } = studio
  const people = studio.use(members)
  const profiles = new Map<number, OwnProfile>()
  const groups = new Map(
    studioGroups.map((id) => [id, { name: '', avatar: '', inside: new Set<number>() }] as const),
  )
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
      case 'join':
        return groups.get((given as GroupChange).groupID)?.inside.add(from) ? { code: 0 } : noGroup
      case 'group':
        return change(given as GroupChange, from)
      case 'read':
        // Messages aren't kept, so none is unread.
        return { code: 0 }
      case 'send':
        return deliver(given as ChatMessage, from)
    }
  }

  function profileOf(groupID: string): GroupProfile | undefined {
    const plan = classOf(groupID)
    if (plan?.online) return { groupID, groupCustomField: [{ key: 'RoomName', value: plan.course.name }] }
    const group = groups.get(groupID)
    if (!group) return
    const { name, avatar, inside } = group
    return { groupID, name, avatar, memberCount: inside.size, groupCustomField: [] }
  }

  function describe(conversationID: string) {
    const groupProfile = profileOf(conversationID.replace(/^GROUP/, ''))
    if (!groupProfile) return noGroup
    const conversation: Conversation = { conversationID, groupProfile }
    return { code: 0, data: { conversation } }
  }

  function change({ groupID, name, avatar }: GroupChange, by: number) {
    const group = groups.get(groupID)
    if (!group) return noGroup
    if (!people.find(({ id }) => id === by)?.isStaff) return { code: 10007, message: '您没有权限管理该群' }
    Object.assign(group, { name: name ?? group.name, avatar: avatar ?? group.avatar })
    return { code: 0, data: { group: profileOf(groupID) } }
  }

  function deliver(message: ChatMessage, from: number) {
    if (message.conversationType !== 'C2C') return noGroup
    const { nick, avatar } = profiles.get(from) ?? {}
    tell(Number(message.to), 'MESSAGE_RECEIVED', [{ ...message, from: String(from), nick, avatar }])
    return { code: 0, data: { message } }
  }

  /** The one web socket knows members by their token, and so chat's own signature is just that. */
  get('im/user-sig', ({ member, token }) => member && { user_sig: token })

  /** Demo only: the member logs in on another phone. */
  post('demo/other-phone', ({ member }) => void tell(member.id, 'KICKED_OUT'))
}
