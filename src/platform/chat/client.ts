import type {
  ChatMessage,
  Conversation,
  ConversationType,
  CustomPayload,
  GroupMember,
  GroupProfile,
  GroupType,
  JoinOption,
  MessagePage,
  Payloads,
  RemindType,
  UserProfile,
} from './records.ts'
import type { LocalFile } from '../files.ts'

/** What each event brings as its `data`. */
export interface ImEvents {
  /** After a login, and whenever a lost line is back. */
  SDK_READY: undefined
  /** The member logged in to chat on another phone. */
  KICKED_OUT: undefined
  /** Never what this phone sent itself. */
  MESSAGE_RECEIVED: ChatMessage[]
  /** Also what this phone sent, once it has arrived or failed. */
  MESSAGE_MODIFIED: ChatMessage[]
  MESSAGE_REVOKED: ChatMessage[]
  MESSAGE_READ_BY_PEER: ChatMessage[]
  /** The whole list. */
  CONVERSATION_LIST_UPDATED: Conversation[]
  GROUP_LIST_UPDATED: GroupProfile[]
  GROUP_ATTRIBUTES_UPDATED: { groupID: string; groupAttributes: Record<string, string> }
  PROFILE_UPDATED: UserProfile[]
}

export type ImEvent = keyof ImEvents
export type ImListener<Event extends ImEvent = ImEvent> = (event: { data: ImEvents[Event] }) => void

/** Every success; a failure rejects with a `code`. */
export interface ImAnswer<T = unknown> {
  code: 0
  data: T
}

type Answer<T = unknown> = Promise<ImAnswer<T>>

export interface NewMessage<Payload> {
  to: string
  conversationType: ConversationType
  payload: Payload
  needReadReceipt: boolean
  /** Hears how much of the file has gone up, from 0 to 1. */
  onProgress?: (share: number) => void
}

export interface NewGroup {
  name: string
  type: GroupType
  avatar: string
  memberList: (Pick<GroupMember, 'userID'> & Partial<Pick<GroupMember, 'role' | 'memberCustomField'>>)[]
  joinOption?: JoinOption
}

/** What is left out stays as it is. */
export type GroupChange = Pick<GroupProfile, 'groupID' | 'name' | 'avatar' | 'notification'>

export interface OwnProfile {
  nick: string
  avatar: string
  gender: string
  allowType: string
}

type Addressed = { userIDList: string[]; groupID?: never } | { groupID: string; userIDList?: never }

/** All that the app asks of a chat service. */
export interface ImClient {
  /** Nobody has handed in a chat service: all that is asked of this one is refused. */
  isMissing?: true
  registerPlugin(plugins: Record<string, unknown>): void
  /** `context` is the listener's `this`, and is named again to take it off. */
  on<Event extends ImEvent>(event: Event, fn: ImListener<Event>, context?: object): void
  off<Event extends ImEvent>(event: Event, fn: ImListener<Event>, context?: object): void
  /** The same id again succeeds; another one takes over without a kick-out. */
  login(who: { userID: string; userSig: string }): Answer
  logout(): Answer

  getMyProfile(): Answer<UserProfile>
  updateMyProfile(profile: OwnProfile): Answer<UserProfile>
  /** Unknown ids are left out. */
  getUserProfile(who: { userIDList: string[] }): Answer<UserProfile[]>

  getConversationList(): Answer<{ conversationList: Conversation[] }>
  getConversationProfile(conversationID: string): Answer<{ conversation: Conversation }>
  deleteConversation(conversationID: string): Answer
  pinConversation(change: { conversationID: string; isPinned: boolean }): Answer
  setMessageRemindType(change: Addressed & { messageRemindType: RemindType }): Answer
  setMessageRead(which: { conversationID: string }): Answer

  getMessageList(which: {
    conversationID: string
    count: number
    nextReqMessageID?: string
  }): Answer<MessagePage>
  /** A message is made at once, to be shown while it is sent. Without a login that throws. */
  createTextMessage(message: NewMessage<Payloads['TIMTextElem']>): ChatMessage<'TIMTextElem'>
  createFaceMessage(message: NewMessage<Payloads['TIMFaceElem']>): ChatMessage<'TIMFaceElem'>
  createImageMessage(message: NewMessage<{ file: LocalFile }>): ChatMessage<'TIMImageElem'>
  createVideoMessage(message: NewMessage<{ file: LocalFile }>): ChatMessage<'TIMVideoFileElem'>
  createAudioMessage(message: NewMessage<{ file: LocalFile }>): ChatMessage<'TIMSoundElem'>
  createCustomMessage(message: NewMessage<CustomPayload>): ChatMessage<'TIMCustomElem'>
  sendMessage(message: ChatMessage): Answer<{ message: ChatMessage }>
  /** It arrives once, also when the first try did and only its answer was lost. */
  resendMessage(message: ChatMessage): Answer<{ message: ChatMessage }>
  revokeMessage(message: ChatMessage): Answer<{ message: ChatMessage }>
  /** For the member alone: the others keep theirs. */
  deleteMessage(messages: ChatMessage[]): Answer

  createGroup(group: NewGroup): Answer<{ group: GroupProfile }>
  joinGroup(which: { groupID: string; type: string }): Answer
  dismissGroup(groupID: string): Answer
  getGroupProfile(which: { groupID: string }): Answer<{ group: GroupProfile }>
  updateGroupProfile(change: GroupChange): Answer<{ group: GroupProfile }>
  getGroupMemberList(which: {
    groupID: string
    count: number
    offset: number
  }): Answer<{ memberList?: GroupMember[] }>
  addGroupMember(change: { groupID: string; userIDList: string[] }): Answer
  deleteGroupMember(change: { groupID: string; userIDList: string[] }): Answer
}
