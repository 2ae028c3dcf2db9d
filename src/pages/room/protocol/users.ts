import { isSeen, liveRole } from '@/api/records/rooms'
import type { GroupMember } from '@/platform/chat/im'
import { parseMemberCustomField } from './group-config'

/** What the room's chat group knows of somebody. */
export interface Participant {
  userID: string
  nick?: string
  /** Their name in this group, where they have one. */
  nameCard?: string
  avatar?: string
  /** One of `liveRole`, or empty. */
  userType: string
  isTrial: boolean
}

/** What the engine knows of them. */
export interface Presence {
  online: boolean
  isAudioAvailable: boolean
  isVideoAvailable: boolean
}

export type RoomUser = Participant & Presence & { isOwn: boolean }

export const absent: Presence = { online: false, isAudioAvailable: false, isVideoAvailable: false }

export function convertGroupMember({ userID, nick, nameCard, avatar, memberCustomField }: GroupMember) {
  const { UserType = '', ExperMember } = parseMemberCustomField(memberCustomField)
  return { userID, nick, nameCard, avatar, userType: UserType, isTrial: Boolean(ExperMember) }
}

export const nameOf = (user: Participant | undefined) => user?.nameCard || user?.nick || ''

export const isMember = ({ userType }: Participant) => userType === liveRole.MEMBER

export const filterManagerUsers = (users: RoomUser[]) => users.filter(({ userType }) => isSeen(userType))

export const byRole = (a: Participant, b: Participant) => Number(a.userType) - Number(b.userType)

/** Who stands first in a list that is sorted again: the higher, the sooner. */
export function rankOf({ userType, online, isVideoAvailable }: RoomUser) {
  if (userType === liveRole.COACH) return 9
  if (userType === liveRole.TEACHING_ASSISTANT) return 8
  if (!online) return 0
  return isVideoAvailable ? 7 : 6
}

/** Who has the place beside the coach until somebody is chosen for it. */
export const firstBesideCoach = (users: Participant[], ownId: string) =>
  users.find(({ userType }) => userType === liveRole.TEACHING_ASSISTANT) ??
  users.find((user) => isMember(user) && user.userID !== ownId)

/** Why somebody can't be chosen for the place beside the coach; nothing when they can. */
export function refusalOf(user: RoomUser, coachId: string) {
  if (user.isOwn) return '不可选择自己'
  if (user.userID === coachId) return '不可选择教练'
  if (!user.online) return '用户已离线'
  if (!user.isVideoAvailable) return '对方未打开摄像头'
}
