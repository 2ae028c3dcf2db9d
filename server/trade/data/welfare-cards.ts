import type { DemoName } from '../../account/data/members.ts'

/** The one outside provider whose cards can pay for classes, and the organisation that works with it. */
export const provider = { biz_id: 'welfare-shanghai', id: 9001, org: 1 }

/** What a welfare place takes from a card, and how much such places may take in a month; in cents. */
export const welfarePlace = { price: 2000, monthly: 12000 }

/** The share of a usual price that a card may pay. */
export const consumeRatio = 0.3

export interface WelfareCard {
  id: number
  of: DemoName
  name: string
  /** The provider's number; 0: none. */
  number: number
  /** Cents. */
  balance: number
  /** Taking this much or more, in cents, needs a code by SMS. */
  codeFrom?: number
  /** Taken by welfare places this month before the demo began, in cents. */
  spent?: number
}

export const demoWelfareCards: WelfareCard[] = [
  { id: 701, of: 'plain', name: '爱心公益卡', number: 88010236, balance: 30000, codeFrom: 2500 },
  { id: 702, of: 'plain', name: '社区健康卡', number: 0, balance: 1800 },
  {
    id: 703,
    of: 'vip',
    name: '爱心公益卡',
    number: 88010471,
    balance: 120000,
    codeFrom: 10000,
    spent: 12000,
  },
]
