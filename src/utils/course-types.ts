/** Kinds of classes, as lists and cards name them. */
export const courseTypes: Record<number, string> = { 1: '团课', 2: '私教课', 3: '企业课', 4: '小班课' }

/** The same kinds in the words of a member's bookings. */
export const courseTypeMap: Record<number, string> = { 1: '团课', 2: '私教', 3: '企业', 4: '团课' }

export const classModePrivate: Record<number, string> = { 1: '线上', 2: '上门', 3: '到店' }
const classModeGroup: Record<number, string> = { 1: '线上', 2: '上门', 3: '场馆' }

/** Where a class of some kind is held. Empty for an unknown mode. */
export const getClassMode = (type: number, mode: number) =>
  (type === 2 ? classModePrivate : classModeGroup)[mode] ?? ''
