/*
 * Works out coaches' fees from their bookings and keeps a running balance for each coach. No timer
 * credits anything: whoever reads a balance goes through `earningsOf`, which first adds the fees
 * that have become due. `balances` and `credited` are the shared state, and `withdrawableOf` takes
 * off the fees that are in the balance but still too recent to be paid out.
 */
import type {
  CoachBankAccount,
  CoachFeeEntry,
  CoachFeeStatistics,
  CoachWithdrawal,
  CoachWithdrawalEntry,
} from '../../../src/api/records/workbench.ts'
import { accountStatus } from '../../../src/api/records/settlement.ts'
import { paged, refuse } from '../../answers.ts'
import type { Booking } from '../../booking/booking.ts'
import { bookings } from '../../booking/bookings.ts'
import type { Studio } from '../../core.ts'
import { serverTime, yuan } from '../../formats.ts'
import { openEarnings, type Earnings } from '../../trade/earnings.ts'
import { coachShareOf } from '../private-orders.ts'
import { roster, type RosterCoach } from '../roster.ts'
import { access } from './access.ts'
import { bankAccounts } from './bank-accounts.ts'

const day = 24 * 3600_000
/** A fee comes into the balance so long after its class, and may be withdrawn so long after it. */
const settledAfter = 3 * day
/**
 * Counted from the end of the class, like `settledAfter`, so a fee sits in the balance for four
 * days before it is free.
 */
const freeAfter = 7 * day

const statusNames = { waiting: '审核中', paid: '已打款', refused: '已驳回' }

/** What coaches earn with private classes that their members came to, and what they take out. */
export function fees({ get, post, use, now }: Studio) {
  const { privateCoachOf } = use(access)
  const { privateWith } = use(bookings)
  const { accountsOf } = use(bankAccounts)
  const balances = new Map<RosterCoach, Earnings<CoachBankAccount>>()
  // Holds the booking objects themselves. Without it, each look at the balance would credit the
  // same fees again.
  const credited = new Set<Booking>()

  // Counts bookings with status 40 once their class has ended, the same condition by which `feeOf`
  // calls a fee confirmed.
  const heldBy = (coach: RosterCoach) =>
    privateWith(coach).filter(({ status, plan }) => status === 40 && plan.end <= now())

  /** Cents for the classes that ended less than `age` ms ago. */
  const earnedWithin = (coach: RosterCoach, age: number) =>
    heldBy(coach)
      .filter(({ plan }) => now() - plan.end < age)
      .reduce((cents, { plan }) => cents + coachShareOf(plan), 0)

  /** With every fee credited that has become due since anybody looked. */
  function earningsOf(coach: RosterCoach) {
    const earnings = balances.get(coach) ?? openEarnings<CoachBankAccount>(now)
    balances.set(coach, earnings)
    for (const order of heldBy(coach)) {
      const { plan, member } = order
      // The entry is dated when the fee fell due, not when somebody looked: a class that ended on
      // the 1st gives an entry for the 4th, even if the first look is on the 10th.
      const at = plan.end + settledAfter
      // An order that isn't due yet stays out of `credited`, so a later look picks it up.
      if (credited.has(order) || at > now()) continue
      credited.add(order)
      const remark = `${plan.course.name} · ${member.nickname}`
      earnings.earn({ title: '私教课时费', cents: coachShareOf(plan), at, remark })
    }
    return earnings
  }

  function withdrawableOf(coach: RosterCoach) {
    // Leaves the fees of classes that ended between three and seven days ago. A class at 30000
    // cents earns 21000: after five days that is in the balance but kept back, after eight it is
    // free. After two days it counts in both terms and cancels out, as it isn't in the balance
    // yet.
    const keptBack = earnedWithin(coach, freeAfter) - earnedWithin(coach, settledAfter)
    return earningsOf(coach).balance() - keptBack
  }

  const demoCoach = use(roster).find(1)
  for (const ago of [28, 4]) {
    // Relies on `bankAccounts` having given this coach a first account.
    earningsOf(demoCoach).addWithdrawal({
      cents: 60000,
      at: now() - ago * day,
      to: accountsOf(demoCoach)[0]!,
    })
  }

  get('hall/course/member/coach/course-fee-statistics', (call): CoachFeeStatistics => {
    const coach = privateCoachOf(call)
    const { balance, withdrawing, total } = earningsOf(coach)
    return {
      balance: yuan(balance()),
      withdrawable_price: yuan(withdrawableOf(coach)),
      withdrawal_applying_price: withdrawing() && yuan(withdrawing()),
      unsettled_course_fee: yuan(earnedWithin(coach, settledAfter)),
      total_income: yuan(total()),
    }
  })

  get('hall/course/member/coach/course-fee-detail', (call) => {
    const { date, type } = call.query
    const changes = earningsOf(privateCoachOf(call)).changes({ month: date, sign: Number(type) })
    const entries = changes.map(({ id, title, cents, balance, at, remark }): CoachFeeEntry => {
      return {
        id,
        type: title,
        amount: yuan(cents),
        balance: yuan(balance),
        created_at: serverTime(at),
        remark,
      }
    })
    return paged(entries, call.query)
  })

  post<CoachWithdrawal>('hall/course/member/coach/account-withdraw', (call) => {
    const coach = privateCoachOf(call)
    const account = accountsOf(coach).find(({ id }) => id === Number(call.body.account_id))
    // An unknown id, another coach's account and one still under review all end in this refusal.
    if (account?.status !== accountStatus.opened) refuse(400, 'NO_SETTLEMENT_ACCOUNT', '提现账户不可用')
    // The limit handed over is the withdrawable sum, not the whole balance.
    earningsOf(coach).withdraw(call.body.price, account, withdrawableOf(coach))
    return { success: true }
  })

  post<{ date: string; page: number; size: number }>('hall/course/member/coach/withdraw-log', (call) => {
    const withdrawals = earningsOf(privateCoachOf(call)).withdrawals(call.body.date)
    const entries = withdrawals.map(
      ({ cents, state, at, to: { type, bank, card_no } }): CoachWithdrawalEntry => ({
        amount: yuan(cents),
        status: statusNames[state],
        created_at: serverTime(at),
        bank_account_info: { type, bank, card_no },
      }),
    )
    return paged(entries, call.body)
  })
}
