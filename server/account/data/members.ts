export type Provider = 'wechat' | 'apple'

/** A member as the server keeps them. What the app is told of one is put together in members.ts. */
export interface Member {
  id: number
  area_code: string
  mobile: string
  password: string
  nickname: string
  /** A path in the object store. */
  avatar: string
  gender: 0 | 1
  /** "1993-06-18" */
  birthday: string
  created_at: string
  /** The accounts elsewhere that log in as this member. */
  social: { [provider in Provider]?: string }
  /** Visitors have no phone number yet, and are found again by this code. */
  visitor_code?: string
  /** Last day of the VIP time. */
  vip_effective_date?: string
  /** Collected in the studios, to spend in the mall. */
  points: number
  /** Coach, patroller, partner and shareholder at once. */
  isStaff?: boolean
  /** A coach and nothing more. */
  isCoach?: boolean
  /** Wrong passwords since the last right one. */
  misses: number
  lockedUntil: number
  /** When the member removed the account, which then waits for its end. */
  removedAt?: number
}

export function newMember(id: number, some: Partial<Member>): Member {
  return {
    id,
    area_code: '86',
    mobile: '',
    password: '',
    nickname: '',
    avatar: '',
    gender: 0,
    birthday: '',
    created_at: '',
    social: {},
    points: 0,
    misses: 0,
    lockedUntil: 0,
    ...some,
  }
}

/** Logs every demo member in but the fresh one, who has no password yet. */
export const demoPassword = 'Lumora@123'

/** The members that the demo begins with, by the name that opens the app as them. */
export function demoMembers(day: (offset: number) => string) {
  const known = { password: demoPassword, birthday: '1993-06-18', created_at: `${day(-400)} 09:30:00` }
  return {
    plain: newMember(1, {
      ...known,
      mobile: '13800000001',
      nickname: '林小满',
      avatar: 'avatar/18.jpg',
      points: 860,
      social: { wechat: 'wechat-plain' },
    }),
    vip: newMember(2, {
      ...known,
      mobile: '13800000002',
      nickname: '苏念',
      avatar: 'avatar/12.jpg',
      birthday: '1990-11-02',
      points: 2380,
      vip_effective_date: day(180),
    }),
    coach: newMember(3, {
      ...known,
      mobile: '13800000003',
      nickname: '周以宁',
      // The first of the coaches: members see the same face in her classes.
      avatar: 'coach/1.jpg',
      birthday: '1988-03-09',
      points: 1520,
      vip_effective_date: day(3),
      isStaff: true,
    }),
    fresh: newMember(4, { mobile: '13800000004', nickname: '用户0004', created_at: `${day(0)} 08:00:00` }),
    counsellor: newMember(5, {
      ...known,
      mobile: '13800000005',
      nickname: '许知夏',
      avatar: 'avatar/21.jpg',
    }),
    mentor: newMember(6, { ...known, mobile: '13800000006', nickname: '沈清和', avatar: 'avatar/22.jpg' }),
    partner: newMember(7, { ...known, mobile: '13800000007', nickname: '顾晚舟', avatar: 'avatar/23.jpg' }),
    shareholder: newMember(8, {
      ...known,
      mobile: '13800000008',
      nickname: '程见微',
      avatar: 'avatar/24.jpg',
    }),
  }
}
export type DemoName = keyof ReturnType<typeof demoMembers>
