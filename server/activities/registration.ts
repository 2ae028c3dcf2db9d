import type { SignupAnswer } from '../../src/api/records/activities.ts'
import type { FormValues } from '../../src/api/records/activity-forms.ts'
import type { Member } from '../account/data/members.ts'

export type Participant = Pick<Member, 'id' | 'nickname' | 'avatar'>

/** What one member has done in one activity. Where that leaves them is worked out when asked: see flow.ts. */
export interface Registration {
  id: number
  activityId: number
  member: Participant
  createdAt: number
  answers: SignupAnswer[]
  isCancelled?: boolean
  order?: Order
  /** When the member signed in: at a place, and to each live class by its id. */
  arrivedAt?: number
  attended: Map<number, number>
  /** Pictures by their day. */
  clockIns: Map<string, string>
  clockPrizeAt?: number
  leftGroupAt?: number
  works: Work[]
  rounds: Round[]
}

/** One in which nothing has been done yet. */
export const newRegistration = (some: Partial<Registration>): Registration => ({
  id: 0,
  activityId: 0,
  member: { id: 0, nickname: '', avatar: '' },
  createdAt: 0,
  answers: [],
  attended: new Map(),
  clockIns: new Map(),
  works: [],
  rounds: [],
  ...some,
})

export interface Order {
  id: number
  cents: number
  paidAt?: number
  refunds: { remark: string }[]
}

export interface Work {
  id: number
  title: string
  type: string
  content: string | string[]
  fields: FormValues
  savedAt: number
  changes: number
  /** Its place among the activity's categories. */
  category?: number
  /** Of people whom this server doesn't keep. */
  otherVotes?: number
  votes: { memberId: number; at: number }[]
}

export interface Round {
  startedAt: number
  /** By the id of the question. */
  given: Map<number, { solution: string; seconds: number; at: number }>
}
