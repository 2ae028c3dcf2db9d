/*
 * Turns a coach's fee and withdrawal records into the entries that the money lists show.
 */
import { settlementTypes } from '@/api/records/settlement'
import type { CoachFeeEntry, CoachWithdrawalEntry } from '@/api/records/workbench'
import { lastFour, type BalanceEntry, type WithdrawalEntry } from '@/components/money/money'

export const feeEntry = ({ type, created_at, amount, balance, remark }: CoachFeeEntry): BalanceEntry => ({
  title: type,
  time: created_at,
  amount,
  balance,
  remark,
})

function destinationOf(account: CoachWithdrawalEntry['bank_account_info']) {
  // Without an account the title is just "提现"; an account that isn't corporate and has no card
  // number gives "提现-到灵工账户".
  if (!account) return ''
  // `Number` lets a type that comes as text match too.
  const name = Number(account.type) === settlementTypes.corporate ? (account.bank ?? '') : '灵工账户'
  return account.card_no ? `-到${name}(${lastFour(account.card_no)})` : `-到${name}`
}

export function feeWithdrawalEntry(entry: CoachWithdrawalEntry): WithdrawalEntry {
  const { bank_account_info, created_at, amount, status, remark } = entry
  return { title: `提现${destinationOf(bank_account_info)}`, time: created_at, amount, status, remark }
}
