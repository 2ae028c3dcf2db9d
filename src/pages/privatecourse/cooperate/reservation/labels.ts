import type { MemberAddress, PrivateCourseInfo } from '@/api/records/private-classes'

/** Not rounded to whole minutes: one and a half times 45 are 67.5. */
export const lengthAt = ({ duration }: PrivateCourseInfo, rate: number) =>
  `${Number((rate * duration).toFixed(2))}分钟`

export const contactOf = ({ name, mobile }: MemberAddress) => `${name} ${mobile}`
