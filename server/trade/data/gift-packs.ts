import type { GiftCourseKind, GiftPackKey } from '../../../src/api/MemberApi.ts'

/** Days that an unlocked pack lasts. */
export const packDays = 7

/** The ids of what each pack opens. */
export const giftPacks: Record<GiftPackKey, Record<GiftCourseKind, number[]>> = {
  newbie_pack: { course: [102], fallow_course: [207, 205], meditation_course: [3, 4], video: [2] },
  veteran_pack: { course: [103, 106], fallow_course: [203, 208], meditation_course: [6], video: [3, 11] },
}
