/** The words of the chat service: its events, and what it calls messages, groups and rights. */
export const $TIM = {
  EVENT: {
    SDK_READY: 'SDK_READY',
    KICKED_OUT: 'KICKED_OUT',
    MESSAGE_RECEIVED: 'MESSAGE_RECEIVED',
    MESSAGE_MODIFIED: 'MESSAGE_MODIFIED',
    MESSAGE_REVOKED: 'MESSAGE_REVOKED',
    MESSAGE_READ_BY_PEER: 'MESSAGE_READ_BY_PEER',
    CONVERSATION_LIST_UPDATED: 'CONVERSATION_LIST_UPDATED',
    GROUP_LIST_UPDATED: 'GROUP_LIST_UPDATED',
    GROUP_ATTRIBUTES_UPDATED: 'GROUP_ATTRIBUTES_UPDATED',
    PROFILE_UPDATED: 'PROFILE_UPDATED',
  },
  TYPES: {
    CONV_C2C: 'C2C',
    CONV_GROUP: 'GROUP',
    CONV_SYSTEM: '@TIM#SYSTEM',

    MSG_TEXT: 'TIMTextElem',
    MSG_IMAGE: 'TIMImageElem',
    MSG_VIDEO: 'TIMVideoFileElem',
    MSG_AUDIO: 'TIMSoundElem',
    MSG_FACE: 'TIMFaceElem',
    MSG_CUSTOM: 'TIMCustomElem',
    MSG_GRP_TIP: 'TIMGroupTipElem',
    MSG_GRP_SYS_NOTICE: 'TIMGroupSystemNoticeElem',

    MSG_REMIND_ACPT_AND_NOTE: 'AcceptAndNotify',
    MSG_REMIND_ACPT_NOT_NOTE: 'AcceptNotNotify',

    GRP_WORK: 'Private',
    GRP_PUBLIC: 'Public',
    GRP_MEETING: 'ChatRoom',
    GRP_AVCHATROOM: 'AVChatRoom',

    GRP_MBR_ROLE_OWNER: 'Owner',
    GRP_MBR_ROLE_ADMIN: 'Admin',
    GRP_MBR_ROLE_MEMBER: 'Member',

    JOIN_OPTIONS_FREE_ACCESS: 'FreeAccess',
    JOIN_OPTIONS_NEED_PERMISSION: 'NeedPermission',
    JOIN_OPTIONS_DISABLE_APPLY: 'DisableApply',

    GENDER_MALE: 'Gender_Type_Male',
    ALLOW_TYPE_ALLOW_ANY: 'AllowType_Type_AllowAny',
  },
} as const
