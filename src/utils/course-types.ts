/** Kinds of classes, as lists, bookings and cards name them. */
export const courseTypes: Record<number, string> = { 1: '团课', 2: '私教课', 3: '企业课', 4: '小班课' }
