import type { Id } from '../../src/api/types.ts'
import type { Member } from '../account/data/members.ts'
import type { Studio } from '../core.ts'

/** Something that a member has paid money for. */
export interface Sale {
  member: Member
  kind: 'class' | 'private' | 'card' | 'coupon' | 'vip' | 'course' | 'points' | 'activity'
  name: string
  /** Below zero for money that was given back. */
  cents: number
  hallId?: number
  /** The partner whose link the order named. */
  partnerId?: Id
  at: number
}

/** Whoever sells tells it here once it is paid; whoever earns by it listens. */
export function sales({ now }: Studio) {
  const listeners: ((sale: Sale) => void)[] = []
  return {
    sold(sale: Omit<Sale, 'at'>) {
      if (sale.cents) listeners.forEach((hear) => hear({ ...sale, at: now() }))
    },
    onSale: (hear: (sale: Sale) => void) => void listeners.push(hear),
  }
}
