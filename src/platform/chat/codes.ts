/** What a tip in a group tells of: its `operationType`. */
export const tipKinds = { joined: 1, left: 2, removed: 3, profileChanged: 6 } as const

/** What a notice in the system conversation tells of: its `operationType`. */
export const noticeKinds = { wantsToJoin: 1, removed: 4, dismissed: 5, invited: 7 } as const

/** The refusals that the app tells from others. */
export const refusalCodes = { removesOneself: 10004, noGroup: 10010, tooOldToRevoke: 20016 } as const
