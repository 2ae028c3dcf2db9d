/** What the chat service hands out. Nothing of it is ever altered: a change comes as a new record. */
import type { $TIM } from './constants.ts'

type Types = typeof $TIM.TYPES
/** The values of the constants whose names begin so. */
type Words<Start extends string> = Types[Extract<keyof Types, `${Start}${string}`>]

export type ConversationType = Words<'CONV_'>
export type RemindType = Words<'MSG_REMIND_'>
export type GroupRole = Words<'GRP_MBR_ROLE_'>
export type GroupType = Exclude<Words<'GRP_'>, GroupRole>
export type JoinOption = Words<'JOIN_OPTIONS_'>

export interface CustomField {
  key: string
  value: string
}

export interface UserProfile {
  userID: string
  nick: string
  avatar: string
}

export interface GroupMember extends UserProfile {
  /** The name in this group, which goes before the nick. */
  nameCard: string
  role: GroupRole
  /** Unix seconds. */
  muteUntil: number
  memberCustomField?: CustomField[]
}

export interface GroupProfile {
  groupID: string
  name?: string
  avatar?: string
  type?: GroupType
  joinOption?: JoinOption
  memberCount?: number
  notification?: string
  selfInfo?: { userID: string; role: GroupRole }
  /** A list of conversations may come without. */
  groupCustomField?: CustomField[]
  /** The app's own: what the group of a class is called. */
  roomName?: string
}

export interface Conversation {
  /** Its type, followed by the id of the member or group. */
  conversationID: string
  type?: ConversationType
  userProfile?: UserProfile
  groupProfile?: GroupProfile
  unreadCount?: number
  isPinned?: boolean
  messageRemindType?: RemindType | ''
  lastMessage?: {
    /** Unix seconds. */
    lastTime: number
    type: MessageType
    payload?: { text?: string }
    messageForShow: string
  }
}

export interface ImageInfo {
  url: string
  width: number
  height: number
}

export interface CustomPayload {
  data: string
  description: string
  extension: string
}

/** What each type of message carries. It comes from other people, and a withdrawn message may carry nothing. */
export interface Payloads {
  TIMTextElem: { text: string }
  TIMFaceElem: { index: number; data: string }
  /** The picture in full size, then the one for the bubble. */
  TIMImageElem: { imageInfoArray: ImageInfo[] }
  TIMVideoFileElem: { videoUrl: string; thumbUrl: string; thumbWidth: number; thumbHeight: number }
  TIMSoundElem: { url: string; second: number }
  TIMCustomElem: CustomPayload
  TIMGroupTipElem: {
    operationType: number
    operatorID: string
    /** Who came or went. */
    memberList?: UserProfile[]
    /** Only what has changed. */
    newGroupProfile?: Pick<GroupProfile, 'name' | 'avatar' | 'notification' | 'groupCustomField'>
  }
  TIMGroupSystemNoticeElem: {
    operationType: number
    operatorID: string
    groupProfile: Pick<GroupProfile, 'groupID' | 'name'>
  }
}

export type MessageType = keyof Payloads

/** A message's type with the payload that belongs to it. */
export type Content<Type extends MessageType = MessageType> = {
  [T in Type]: { type: T; payload: Payloads[T] }
}[Type]

export type ChatMessage<Type extends MessageType = MessageType> = Content<Type> & {
  ID: string
  conversationID: string
  conversationType: ConversationType
  /** The service vouches for it: nobody sends under another's id. */
  from: string
  to: string
  flow: 'in' | 'out'
  status: 'unSend' | 'success' | 'fail'
  /** Unix seconds. */
  time: number
  nick: string
  nameCard: string
  avatar: string
  isRevoked: boolean
  isDeleted: boolean
  isPeerRead: boolean
  /** The app's own: how much of a recording has gone up, from 0 to 1. */
  progress?: number
}

export interface MessagePage {
  /** Oldest first. */
  messageList: ChatMessage[]
  /** Asks for the page before this one. */
  nextReqMessageID: string
  isCompleted: boolean
}
