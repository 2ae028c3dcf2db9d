/*
 * Keeps a balance in cents for each pair of member and organisation, in one map that lives as long
 * as the studio. The demo sums fill it, the detail route reads it, and payWith turns it into a
 * means of payment. A pair with nothing paid in reads as zero.
 */
import { channels } from '../../src/api/records/orders.ts'
import { refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import { demoBalances } from './data/cards.ts'
import type { Member } from '../account/data/members.ts'
import { yuan } from '../formats.ts'
import type { Means } from '../booking/means.ts'
import { members } from '../account/members.ts'

/** What members have paid in at an organisation, in cents. */
export function balances(studio: Studio) {
  const { demo } = studio.use(members)
  const held = new Map<string, number>()
  const key = (member: Member, orgId: number) => `${member.id} ${orgId}`
  const of = (member: Member, orgId: number) => held.get(key(member, orgId)) ?? 0
  const add = (member: Member, orgId: number, cents: number) =>
    void held.set(key(member, orgId), of(member, orgId) + cents)

  for (const { of: name, org, cents } of demoBalances) add(demo[name], org, cents)

  studio.get('org-member/member/account/detail', ({ member, query }) => ({
    balance: yuan(of(member, Number(query.org_id))),
  }))

  return {
    payWith: (member: Member, orgId: number, cents: number): Means => ({
      channel: channels.balance,
      amount: cents,
      // Taking doesn't look at the balance again, so this has to run before take; a balance equal
      // to the price is enough.
      check() {
        if (of(member, orgId) < cents) refuse(422, 'BALANCE_NOT_ENOUGH', '账户余额不足')
      },
      take: () => add(member, orgId, -cents),
      giveBack: (_, part) => add(member, orgId, part),
    }),
  }
}
