import type { MettingState, RoomMode, RoomState, StageSize } from '@/api/records/rooms'

type CustomFields = { key: string; value: string }[] | null | undefined

/** The custom fields of a group or of one of its members, by their keys. */
export const parseMemberCustomField = (fields: CustomFields): Record<string, string | undefined> =>
  Object.fromEntries((fields ?? []).map(({ key, value }) => [key, value]))

export const wholeNumber = (value: unknown) => Number.parseInt(String(value)) || 0

/** Custom fields hold nothing but text. */
const isSet = (value: unknown) => Boolean(value) && value !== 'false' && value !== '0'

export const modeOf = (mode: unknown): RoomMode => (mode === 'live' ? 'live' : 'slide')
export const positionOf = (position: unknown): StageSize => (position === 'small' ? 'small' : 'large')

/** The lasting state of a room. A fresh group has none, and is preparing. Throws when the field is no JSON. */
export function readGroupConfig(groupFields: CustomFields): {
  roomState: RoomState
  mettingState: MettingState
} {
  const fields = parseMemberCustomField(groupFields)
  const config: Record<string, unknown> = fields.GroupConfig ? JSON.parse(fields.GroupConfig) : fields
  return {
    roomState: {
      muteAudio: isSet(config.muteAudio),
      muteVideo: isSet(config.muteVideo),
      status: wholeNumber(config.status),
    },
    mettingState: {
      slideIndex: wholeNumber(config.slideIndex),
      roomMode: modeOf(config.roomMode ?? 'live'),
      showUser: isSet(config.showUser),
      showUserId: String(config.showUserId ?? ''),
      userPosition: positionOf(config.userPosition),
    },
  }
}

const statusTexts: Record<number, string> = { 1: '直播中', 4: '加时中' }

export const statusTextOf = (status: number) => statusTexts[status] ?? '准备中'
export const isRunning = (status: number) => status in statusTexts
