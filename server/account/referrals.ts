import type { Member } from './data/members.ts'

/** What a login or a registration carries when the member came by a partner's link. */
export interface Referral {
  partner_id?: unknown
}

/** Lets the partners' area hear of such members. */
export function referrals() {
  const listeners: ((member: Member, referral: Referral) => void)[] = []
  return {
    tell: (member: Member, referral: Referral) => listeners.forEach((hear) => hear(member, referral)),
    onReferred: (hear: (typeof listeners)[number]) => void listeners.push(hear),
  }
}
