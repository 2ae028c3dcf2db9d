import { isHost, liveRole, type RoomMode, type StageSize } from '@/api/records/rooms'
import { isRecord } from '@/client/errors'
import type { CustomPayload } from '@/platform/chat/im'
import { parseJson } from '@/utils/text'

/** What people in a room tell each other at once, in custom messages of its chat group. */
export const roomStateCmd = {
  LIVE_START: 'START_LIVE',
  LIVE_END: 'END_LIVE',
  ALL_AUDIO: 'MUTE_ALL_AUDIO',
  ALL_VIDEO: 'MUTE_ALL_VIDEO',
  METTING_STATE_CHANGE: 'METTING_STATE_CHANGE',
  SLIDE_SHOW_ON_NEXT: 'SLIDE_SHOW_ON_NEXT',
  SLIDE_SHOW_ON_PREVIOUS: 'SLIDE_SHOW_ON_PREVIOUS',
  VIDEO_STATE_CHANGE: 'VIDEO_STATE_CHANGE',
  SHOW_OTHER_USER: 'SHOW_OTHER_USER',
  EXIT_OTHER_USER_SHOW: 'EXIT_OTHER_USER_SHOW',
} as const

export interface VideoStateChange {
  state: 'play' | 'pause' | 'stop' | 'end'
  currentTime?: number
  /** Only for this user, who has just come in and is told the page too. */
  userId?: string
  slideShowIndex?: number | null
}

export type RoomCommand =
  | { command: 'START_LIVE' | 'END_LIVE'; message: 'true' }
  /** "true" or "false" */
  | { command: 'MUTE_ALL_AUDIO' | 'MUTE_ALL_VIDEO'; message: string }
  /** A text is the mode alone. */
  | { command: 'METTING_STATE_CHANGE'; message: { mode: RoomMode; userPosition: StageSize } | string }
  /** The index of the new page. */
  | { command: 'SLIDE_SHOW_ON_NEXT' | 'SLIDE_SHOW_ON_PREVIOUS'; message: string }
  | { command: 'VIDEO_STATE_CHANGE'; message: VideoStateChange }
  | { command: 'SHOW_OTHER_USER'; message: { userId: string } }
  | { command: 'EXIT_OTHER_USER_SHOW'; message: '' }

/** The two switches that silence all members, and the command that tells of each. */
const muteCommands = { muteAudio: roomStateCmd.ALL_AUDIO, muteVideo: roomStateCmd.ALL_VIDEO }
export type Mute = keyof typeof muteCommands

export const commandOfMute = (mute: Mute, isOn: boolean): RoomCommand => ({
  command: muteCommands[mute],
  message: String(isOn),
})

export const commandOfStatus = (status: 0 | 1): RoomCommand => ({
  command: status ? roomStateCmd.LIVE_START : roomStateCmd.LIVE_END,
  message: 'true',
})

const known: unknown[] = Object.values(roomStateCmd)
const ofAnyHost: unknown[] = [roomStateCmd.LIVE_START, roomStateCmd.LIVE_END, ...Object.values(muteCommands)]

export const payloadOf = (command: RoomCommand): CustomPayload => ({
  data: JSON.stringify(command),
  description: '自定义消息',
  extension: '',
})

/** Nothing for a custom message that is no command. */
export function readCommand(data: string | undefined): RoomCommand | undefined {
  const read = parseJson<unknown>(data, null)
  return isRecord(read) && known.includes(read.command) ? (read as RoomCommand) : undefined
}

/** Everybody in the group can send any message, so a command counts only from a role that may give it. */
export const mayGive = (role: string | undefined, { command }: RoomCommand) =>
  ofAnyHost.includes(command) ? isHost(role) : role === liveRole.COACH
