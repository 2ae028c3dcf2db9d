/** What the browser's client and the local server say to each other. Every question may be asked twice. */
import type { ImClient, ImEvent, ImEvents, NewGroup } from '../client.ts'
import type { ChatMessage, GroupProfile, UserProfile } from '../records.ts'

/** The operations of the client that go to the server as they are. */
export const plainCalls = [
  'getMyProfile',
  'updateMyProfile',
  'getUserProfile',
  'getConversationList',
  'getConversationProfile',
  'deleteConversation',
  'pinConversation',
  'setMessageRemindType',
  'setMessageRead',
  'getMessageList',
  'sendMessage',
  'revokeMessage',
  'deleteMessage',
  'joinGroup',
  'dismissGroup',
  'getGroupProfile',
  'updateGroupProfile',
  'getGroupMemberList',
  'addGroupMember',
  'deleteGroupMember',
] as const satisfies (keyof ImClient)[]

export type PlainCall = (typeof plainCalls)[number]

export type Questions = {
  [Name in PlainCall]: {
    given: Parameters<ImClient[Name]>[0]
    answer: Awaited<ReturnType<ImClient[Name]>>['data']
  }
} & {
  /** After a lost line, `since` is the number of the last news that was heard. */
  login: {
    given: { userID: string; since?: number }
    answer: { profile: UserProfile; missed: News[]; number: number }
  }
  ping: { given: undefined; answer: unknown }
  /** The same ticket again makes no second group. */
  createGroup: { given: NewGroup & { ticket: string }; answer: { group: GroupProfile } }
}

export interface Question {
  id: number
  what: keyof Questions
  given: unknown
}

export interface Reply {
  id: number
  /** 0, or why it is refused. */
  code: number
  message?: string
  data?: unknown
}

/** `MESSAGE_SENT` tells all phones of a member what one of them sent. */
export type NewsData = ImEvents & { MESSAGE_SENT: ChatMessage[] }

/** What comes unasked. News with a number is kept for those who missed it. */
export type News = {
  [Event in ImEvent | 'MESSAGE_SENT']: { event: Event; data: NewsData[Event]; number?: number }
}[ImEvent | 'MESSAGE_SENT']
