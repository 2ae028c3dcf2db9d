import type { Amount } from '../../src/api/types.ts'
import { readAmount } from '../../src/utils/money.ts'
import { refuse } from '../answers.ts'
import { serverTime, sumOf } from '../formats.ts'

/** Money that came in or, below 0, went out. */
export interface Change {
  title: string
  cents: number
  at: number
  remark?: string
}

/** `To` says where the money goes, in the form that the owner of the account keeps it in. */
export interface Withdrawal<To> {
  cents: number
  at: number
  to: To
  /** Why it was turned down; the money has come back then. */
  refusal?: string
}

/** The studio pays a withdrawal out after this many ms. */
export const payoutTime = 60_000

const isIn = (month: string | undefined, at: number) => !month || serverTime(at).startsWith(month)

/** What a coach or a partner has earned and taken out, in cents. Months are "YYYY-MM". */
export function openEarnings<To>(now: () => number) {
  const earned: Change[] = []
  const withdrawals: Withdrawal<To>[] = []

  function stateOf({ refusal, at }: Withdrawal<To>) {
    if (refusal) return 'refused'
    return now() < at + payoutTime ? 'waiting' : 'paid'
  }

  function changesOf({ cents, at, refusal }: Withdrawal<To>): Change[] {
    const out = { title: '提现', cents: -cents, at }
    return refusal ? [out, { title: '提现退回', cents, at: at + payoutTime }] : [out]
  }

  /** The oldest first, each with the balance that it left. */
  function history() {
    let balance = 0
    return [...earned, ...withdrawals.flatMap(changesOf)]
      .sort((a, b) => a.at - b.at)
      .map((change, index) => ({ ...change, id: index + 1, balance: (balance += change.cents) }))
  }

  const balance = () => sumOf(history())

  return {
    balance,
    total: () => sumOf(earned),
    /** Asked for and not paid yet. */
    withdrawing: () => sumOf(withdrawals.filter((one) => stateOf(one) === 'waiting')),

    earn: (change: Change) => void earned.push(change),
    /** For the past that the demo begins with. */
    addWithdrawal: (withdrawal: Withdrawal<To>) => void withdrawals.push(withdrawal),

    /** Takes the amount as the app sent it, and every request that it can cover: repeats too. */
    withdraw(amount: Amount | undefined, to: To, limit = balance()) {
      const cents = Math.round(readAmount(String(amount)) * 100)
      if (!(cents > 0)) refuse(400, 'INVALID_AMOUNT', '请输入正确的提现金额')
      if (cents > limit) refuse(400, 'BALANCE_NOT_ENOUGH', '提现金额超过可提现余额')
      withdrawals.push({ cents, at: now(), to })
    },

    /** The latest first. Sign 1 keeps the income, -1 the expenses. */
    changes: ({ month, sign }: { month?: string; sign?: number }) =>
      history()
        .filter(({ at, cents }) => isIn(month, at) && (!sign || Math.sign(cents) === sign))
        .reverse(),

    /** The latest first. */
    withdrawals: (month?: string) =>
      withdrawals
        .filter(({ at }) => isIn(month, at))
        .map((one) => ({ ...one, state: stateOf(one) }) as const)
        .reverse(),
  }
}

export type Earnings<To> = ReturnType<typeof openEarnings<To>>
