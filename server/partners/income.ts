/*
 * Keeps each partner's earnings account and answers the requests for balance, changes and
 * withdrawals. No timer settles the months: whenever somebody looks, earningsOf first books those
 * that have ended, and the routes then read the account. Commission comes from the shares, the
 * payout number from settlement, and the sums are handled by the earnings of the trade area. The
 * accounts are held in memory, one for each partner.
 */
import dayjs from 'dayjs'
import type {
  BalanceChange,
  PartnerBalance,
  PartnerWithdrawOrder,
  WithdrawRequest,
} from '../../src/api/records/partner-income.ts'
import { settlementTypes } from '../../src/api/records/settlement.ts'
import type { PagedList } from '../../src/api/types.ts'
import { paged, refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import { serverTime, sumOf, yuan } from '../formats.ts'
import { openEarnings, type Earnings } from '../trade/earnings.ts'
import { commission, settlementTimeOf } from './commission.ts'
import { monthOf } from './customers.ts'
import { monthsOfHistory } from './data/history.ts'
import { partners, type Partner } from './partners.ts'
import { settlement } from './settlement.ts'

/**
 * The app's numbers for the states of a withdrawal.
 */
const statusOf = { waiting: 1, paid: 2, refused: -2 }

/**
 * Derived from the partner's id, so partner 7 has account 507 and no table is needed.
 */
const accountIdOf = ({ id }: Partner) => 500 + id

/** A partner's balance: each month's commission comes in when the month is over, withdrawals go out. */
export function income(studio: Studio) {
  const { get, post, now } = studio
  const people = studio.use(partners)
  const { sharesOf, isSettled } = studio.use(commission)
  const { payableNumber } = studio.use(settlement)
  const began = now()
  /** Withdrawals go to an account number. */
  const accounts = new Map<Partner, { earnings: Earnings<string>; openMonth: string }>()

  /** With every month settled that has ended since anybody looked. */
  function earningsOf(partner: Partner) {
    // A new account opens at the first month of the made-up history, so the past is booked in full
    // at the first look.
    const account = accounts.get(partner) ?? {
      earnings: openEarnings<string>(now),
      openMonth: dayjs(began).subtract(monthsOfHistory, 'month').format('YYYY-MM'),
    }
    accounts.set(partner, account)
    // Books the oldest open month first and stops at the current one. Each month is booked once; a
    // sale entered later for a closed month no longer changes its sum.
    while (isSettled(account.openMonth)) {
      const at = settlementTimeOf(account.openMonth)
      const cents = sumOf(sharesOf(partner, account.openMonth))
      // A month that adds up to 0 leaves no entry.
      if (cents)
        account.earnings.earn({ title: dayjs(account.openMonth).format('YYYY年MM月佣金'), cents, at })
      // Comes after the earning, so the month's money is there to be taken out. Months that end
      // while the server runs get no made-up withdrawals.
      if (at < began) addDemoWithdrawals(partner, account.earnings, { cents, at })
      // The settlement time is the first moment of the next month, so this moves on by exactly
      // one.
      account.openMonth = monthOf(at)
    }
    return account.earnings
  }

  /** Demo partners with a company take most of each month out, at the second try. */
  function addDemoWithdrawals(
    partner: Partner,
    earnings: Earnings<string>,
    settled: { cents: number; at: number },
  ) {
    const to = payableNumber(partner, settlementTypes.corporate)
    if (!to || !partner.hasHistory || settled.cents <= 0) return
    // Takes about five sixths, in whole hundreds of yuan: 250000 cents hold 12000 twenty times,
    // which gives 200000.
    const cents = Math.floor(settled.cents / 12_000) * 10_000
    const refusal = '发票金额与提现金额不一致。\n请重新开具后再次申请。'
    const hour = 3600_000
    // The refused try is at 10:00 on the first of the month, the second at 14:00 on the next day.
    for (const tried of [{ at: settled.at + 10 * hour, refusal }, { at: settled.at + 38 * hour }]) {
      if (tried.at < began - hour) earnings.addWithdrawal({ cents, to, ...tried })
    }
  }

  // The unsettled amount is what the current month has gathered so far. In the last month of a
  // quarter it includes the bonus on the whole quarter's sales, except for city partners.
  function balanceOf(partner: Partner): PartnerBalance {
    const earnings = earningsOf(partner)
    return {
      id: accountIdOf(partner),
      balance: yuan(earnings.balance()),
      withdraw_amount: earnings.withdrawing() && yuan(earnings.withdrawing()),
      unsettled_amount: yuan(sumOf(sharesOf(partner, monthOf(now())))),
      settlement_total: yuan(earnings.total()),
    }
  }

  function ownEarnings(partner: Partner, accountId: unknown) {
    // The id comes from the app, so it is checked against the partner's own before the account is
    // used.
    if (Number(accountId) !== accountIdOf(partner)) refuse(400, 'ACCOUNT_NOT_FOUND', '账户不存在')
    return earningsOf(partner)
  }

  get('crm/partner/partner/balance-list', ({ member }): PartnerBalance => balanceOf(people.of(member)))

  /** Here -1 asks for the income. */
  get('crm/partner/partner/balance-detail', ({ member, query }): PagedList<BalanceChange> => {
    // The sign is turned round: the app's -1 becomes 1, for money that came in, and its 1 becomes
    // -1.
    const changes = earningsOf(people.of(member)).changes({ month: query.month, sign: -Number(query.type) })
    const rows = changes.map(({ id, title, cents, balance, at }) => ({
      id,
      title,
      amount: yuan(cents),
      balance: yuan(balance),
      created_at: serverTime(at),
    }))
    return paged(rows, query)
  })

  post<WithdrawRequest>('crm/partner/withdraw-order/create', ({ member, body }) => {
    const partner = people.of(member)
    const earnings = ownEarnings(partner, body.account_id)
    // The number depends on the way of payout chosen, so an account for one type does not serve
    // the other.
    const to = payableNumber(partner, body.type) ?? refuse(400, 'NO_SETTLEMENT_ACCOUNT', '请先配置提现账户')
    if (body.type === settlementTypes.corporate && !body.files?.length)
      refuse(400, 'NO_INVOICE', '请上传发票')
    // Comes last, so a request without an account or a needed invoice leaves the balance alone.
    earnings.withdraw(body.amount, to)
    return { success: true }
  })

  get('crm/partner/withdraw-order/list', ({ member, query }): PartnerWithdrawOrder[] =>
    ownEarnings(people.of(member), query.account_id)
      .withdrawals(query.month)
      .map(({ cents, state, to, refusal, at }) => ({
        amount: yuan(cents),
        status: statusOf[state],
        account_number: to,
        remark: state === 'paid' ? '款项已汇出，请留意银行通知' : null,
        refuse_remark: refusal ?? null,
        created_at: serverTime(at),
      })),
  )

  return { balanceOf }
}
