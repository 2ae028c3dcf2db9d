import { ref } from 'vue'
import { appConfig } from '@/config/app'
import { createImClient } from './im-client'
import { service } from '../service'

/** The words of the chat service: its events, and what it calls groups, genders and rights. */
export const $TIM = {
  EVENT: {
    SDK_READY: 'SDK_READY',
    /** The member logged in to chat on another phone. */
    KICKED_OUT: 'KICKED_OUT',
    MESSAGE_RECEIVED: 'MESSAGE_RECEIVED',
  },
  TYPES: {
    CONV_GROUP: 'GROUP',
    GRP_PUBLIC: 'Public',
    GENDER_MALE: 'Gender_Type_Male',
    ALLOW_TYPE_ALLOW_ANY: 'AllowType_Type_AllowAny',
  },
} as const

export type ImEvent = keyof typeof $TIM.EVENT
export type ConversationType = 'C2C' | 'GROUP'

/** Every success; a failure rejects with a `code`. */
export interface ImAnswer<T = unknown> {
  code: 0
  data: T
}

export interface CustomPayload {
  data: string
  description: string
  extension: string
}

export interface ChatMessage {
  ID: string
  type: string
  to: string
  conversationType: ConversationType
  payload: CustomPayload
  needReadReceipt: boolean
}

export type NewMessage = Pick<ChatMessage, 'to' | 'conversationType' | 'payload' | 'needReadReceipt'>

export interface Conversation {
  /** "C2C" or "GROUP", followed by the id of the member or group. */
  conversationID: string
  groupProfile?: GroupProfile
}

export interface GroupProfile {
  groupID: string
  name?: string
  avatar?: string
  memberCount?: number
  groupCustomField: { key: string; value: string }[]
}

/** What is left out stays as it is. */
export type GroupChange = Pick<GroupProfile, 'groupID' | 'name' | 'avatar'>

export interface OwnProfile {
  nick: string
  avatar: string
  gender: string
  allowType: string
}

export type ImListener = (event: { data: unknown }) => void

/** Chat as the app needs it to start and to log in. The chat pages will add what they need. */
export interface ImClient {
  registerPlugin(plugins: Record<string, unknown>): void
  on(event: ImEvent, fn: ImListener): void
  off(event: ImEvent, fn: ImListener): void
  /** The same id again succeeds; another one takes over without a kick-out. */
  login(who: { userID: string; userSig: string }): Promise<ImAnswer>
  logout(): Promise<ImAnswer>
  updateMyProfile(profile: OwnProfile): Promise<ImAnswer>
  getConversationProfile(conversationID: string): Promise<ImAnswer<{ conversation: Conversation }>>
  joinGroup(which: { groupID: string; type: string }): Promise<ImAnswer>
  /** For those who run the group. */
  updateGroupProfile(change: GroupChange): Promise<ImAnswer<{ group: GroupProfile }>>
  setMessageRead(which: { conversationID: string }): Promise<ImAnswer>
  /** Made at once, to be shown while it is sent. */
  createCustomMessage(message: NewMessage): ChatMessage
  sendMessage(message: ChatMessage): Promise<ImAnswer<{ message: ChatMessage }>>
}

export interface Im {
  create(options: { SDKAppID: number }): ImClient
  /** How a vendor's client sends files; the browser's own needs nothing. */
  uploadPlugin?: unknown
}

export const im = service<Im>({
  create: createImClient,
})

/** The app's one client, from start-up to the end. */
export let $TUIKit: ImClient & { sendRoomCustomMessage: typeof sendRoomCustomMessage }

/** False until chat is ready, and again after a kick-out. */
export const tim_sdk_ready = ref(false)

export function startIm() {
  const client = im.create({ SDKAppID: Number(appConfig.imSdkAppId) })
  $TUIKit = Object.assign(client, { sendRoomCustomMessage })
  if (im.uploadPlugin) {
    client.registerPlugin({ 'cos-wx-sdk': im.uploadPlugin, 'tim-upload-plugin': im.uploadPlugin })
  }
}

/** A command to everybody in a live class. Nobody is told whether it arrived. */
function sendRoomCustomMessage(roomId: string | number, payload: CustomPayload) {
  const conversationType = $TIM.TYPES.CONV_GROUP
  const message = { to: String(roomId), conversationType, payload, needReadReceipt: true }
  $TUIKit.sendMessage($TUIKit.createCustomMessage(message)).catch(() => undefined)
}
