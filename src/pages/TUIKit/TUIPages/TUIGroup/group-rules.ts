/*
 * Holds the texts for a group's type, joining and roles, and the rules for what a member is
 * offered and who is listed. It keeps no state: the answers follow from the profile or member
 * passed in.
 */
import { isSeen } from '@/api/records/rooms'
import { customField } from '@/platform/chat/groups'
import {
  $TIM,
  type GroupMember,
  type GroupProfile,
  type GroupRole,
  type GroupType,
  type JoinOption,
} from '@/platform/chat/im'

const { TYPES } = $TIM

export const typeTexts: Record<GroupType, string> = {
  [TYPES.GRP_WORK]: '好友工作群',
  [TYPES.GRP_PUBLIC]: '陌生人社交群',
  [TYPES.GRP_MEETING]: '临时会议群',
  [TYPES.GRP_AVCHATROOM]: '直播群',
}

export const joinTexts: Record<JoinOption, string> = {
  [TYPES.JOIN_OPTIONS_FREE_ACCESS]: '自由加入',
  [TYPES.JOIN_OPTIONS_NEED_PERMISSION]: '需要验证',
  [TYPES.JOIN_OPTIONS_DISABLE_APPLY]: '禁止加群',
}

/**
 * Partial, because an ordinary member has no text here: a lookup of that role gives undefined.
 */
export const roleTexts: Partial<Record<GroupRole, string>> = {
  [TYPES.GRP_MBR_ROLE_OWNER]: '群主',
  [TYPES.GRP_MBR_ROLE_ADMIN]: '管理员',
}

/** What the page offers the member, by their role and the group's type. */
export function rightsIn({ type, selfInfo }: GroupProfile) {
  const isOwner = selfInfo?.role === TYPES.GRP_MBR_ROLE_OWNER
  const isWork = type === TYPES.GRP_WORK
  // The owner of a GRP_WORK group gets 5 - 1 - 1 = 3 pictures; an ordinary member of a public
  // group gets all 5.
  return {
    isOwner,
    editsNotice: isOwner || selfInfo?.role === TYPES.GRP_MBR_ROLE_ADMIN,
    dismisses: isOwner && !isWork,
    managesAdmins: isOwner && !isWork && type !== TYPES.GRP_AVCHATROOM,
    addsMembers: isWork,
    /** A row of five, less "+" and "-". */
    pictures: 5 - Number(isWork) - Number(isOwner),
  }
}

/**
 * Goes by the custom field UserType alone, not by the role in the group.
 */
export const isListed = ({ memberCustomField }: GroupMember) =>
  isSeen(customField(memberCustomField, 'UserType'))
