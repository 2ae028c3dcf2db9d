/*
 * Holds payout accounts in memory, in a map keyed by the roster's coach objects. Saving an account
 * puts it under review, and the agenda opens it `reviewTime` later. The fees area reads the same
 * accounts through `accountsOf` and pays out only to opened ones.
 */
import { accountStatus, settlementTypes } from '../../../src/api/records/settlement.ts'
import type { AccountRequest, CoachBankAccount } from '../../../src/api/records/workbench.ts'
import { agenda } from '../../agenda.ts'
import { refuse } from '../../answers.ts'
import type { Studio } from '../../core.ts'
import { roster, type RosterCoach } from '../roster.ts'
import { access } from './access.ts'

/** An account passes its review after this many ms. */
export const reviewTime = 5000

/** The accounts that coaches are paid out to: at most one of each kind. */
export function bankAccounts({ get, post, use, now }: Studio) {
  const { privateCoachOf } = use(access)
  const { at } = use(agenda)
  const demoCoach = use(roster).find(1)
  // One counter for all coaches: the demo account has 1, the next new account gets 2.
  let lastId = 1

  /** Customer service has opened it for her; a corporate one she has yet to bind. */
  const demoAccount: CoachBankAccount = {
    id: lastId,
    type: settlementTypes.flexible,
    status: accountStatus.opened,
    name: demoCoach.name,
    card_no: '6200000000003721',
    mobile: demoCoach.member?.mobile,
  }
  const accounts = new Map([[demoCoach, [demoAccount]]])
  const accountsOf = (coach: RosterCoach) => accounts.get(coach) ?? []

  get('hall/course/member/coach/get-bank-account', (call) => accountsOf(privateCoachOf(call)))

  post<AccountRequest>('hall/course/member/coach/save-bank-account', (call) => {
    const coach = privateCoachOf(call)
    const { name, card_no, bank, id_card, mobile } = call.body
    const type =
      Object.values(settlementTypes).find((known) => known === Number(call.body.type)) ??
      refuse(400, 'INVALID_TYPE', '不支持该结算方式')
    const present = accountsOf(coach).find((account) => account.type === type)
    // Since an account under review can't be replaced, the timer set below still finds its object
    // in the map.
    if (present?.status === accountStatus.underReview) refuse(400, 'UNDER_REVIEW', '账户审核中，请等待')
    if (!name || !/^\d{16,19}$/.test(card_no ?? '')) refuse(400, 'INVALID_ACCOUNT', '账户信息不完整')

    // Saving a kind again keeps its id; the counter moves only for a new kind.
    const id = present?.id ?? ++lastId
    const status = accountStatus.underReview
    const account: CoachBankAccount = { id, type, status, name, card_no, bank, id_card, mobile }
    // Replaces the account of the same kind and keeps the others. With no `present`, the filter
    // drops nothing.
    accounts.set(coach, [...accountsOf(coach).filter((other) => other !== present), account])
    at(now() + reviewTime, () => (account.status = accountStatus.opened))
    return { success: true }
  })

  return { accountsOf }
}
