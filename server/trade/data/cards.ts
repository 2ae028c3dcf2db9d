import type { ClassLimit, TimeLimit } from '../../../src/api/records/course-cards.ts'
import type { DemoName } from '../../account/data/members.ts'

/** A membership card as it was sold. */
export interface CardTerms {
  org: 1 | 2
  hall: number
  name: string
  introduction?: string
  /** 1 counts classes, 2 runs for a time. */
  type: 1 | 2
  /** 1 group, 2 private, 4 small classes. */
  courseType: 1 | 2 | 4
  /** Persons in one booking. */
  persons: number
  /** Classes booked ahead; none: no rule. */
  ahead?: number
  classLimit?: ClassLimit
  timeLimit?: TimeLimit[]
}

/** A card in the hands of a member. */
export interface SoldCard extends CardTerms {
  /** Classes bought and left, of a card that counts them. */
  bought?: number
  left: number
  /** Days from today to its first and its last day. */
  days: [number, number]
  /** 10 usable, -30 on leave, -10 stopped, 30 transferred, -20 closed. */
  status?: number
}
type DemoCard = SoldCard & { of: DemoName }

const studio = { org: 1, hall: 1, type: 1, courseType: 1, persons: 1 } as const
const online = { ...studio, hall: 4, courseType: 4 } as const

export const demoCards: DemoCard[] = [
  {
    ...studio,
    of: 'plain',
    name: '半年畅练卡',
    type: 2,
    left: 0,
    days: [-60, 120],
    status: -30,
    introduction: '请假期间不计天数，销假后自动顺延。',
  },
  {
    ...studio,
    of: 'plain',
    name: '五十次团课卡',
    bought: 50,
    left: 36,
    days: [-90, 275],
    persons: 3,
    ahead: 8,
    classLimit: { cycle_type: 'day', count: 2 },
    introduction: '上海各门店通用，可携带亲友同行。',
  },
  {
    ...studio,
    of: 'plain',
    name: '工作日闲时季卡',
    type: 2,
    left: 0,
    days: [-20, 70],
    timeLimit: [1, 2, 3, 4, 5].map((week_day) => ({
      cycle_type: 'week',
      week_day,
      start_time: '07:00',
      end_time: '17:00',
    })),
  },
  { ...online, of: 'plain', name: '线上小班十次卡', bought: 10, left: 8, days: [-10, 80] },
  { ...studio, of: 'plain', org: 2, hall: 3, name: '西湖店体验次卡', bought: 6, left: 5, days: [-5, 55] },
  { ...studio, of: 'plain', name: '新人三次卡', bought: 3, left: 1, days: [-200, -110] },
  { ...studio, of: 'plain', name: '双人次卡', bought: 10, left: 6, days: [-300, 65], status: 30 },

  {
    ...studio,
    of: 'vip',
    name: '年度畅练卡',
    type: 2,
    left: 0,
    days: [-100, 265],
    persons: 2,
    classLimit: { cycle_type: 'week', count: 14 },
    introduction: '年度会员专享，每次可带一位同伴。',
  },
  { ...online, of: 'vip', name: '线上小班三十次卡', bought: 30, left: 24, days: [-30, 335], persons: 1 },
  { ...studio, of: 'vip', courseType: 2, name: '私教十次卡', bought: 10, left: 7, days: [-40, 140] },
  { ...studio, of: 'coach', name: '员工练习卡', type: 2, left: 0, days: [-400, 330] },
]

export const demoBalances: { of: DemoName; org: 1 | 2; cents: number }[] = [
  { of: 'plain', org: 1, cents: 68000 },
  { of: 'vip', org: 1, cents: 256050 },
  { of: 'vip', org: 2, cents: 30000 },
  { of: 'coach', org: 1, cents: 10000 },
]
