import { listOf } from '@/api/answers'
import type { Amount } from '@/api/types'
import { replace, usePage } from '@/shell'
import { toCents } from '@/utils/money'
import { monthOf } from '@/utils/time'
import { useCharge } from './use-charge'

interface Logged {
  amount?: Amount | null
  created_at?: string | null
}

interface WithdrawalOptions {
  /** Names the balance that the money leaves, and the kind of account that it goes to: "partner 7 to 2". */
  way: () => string
  amount: () => Amount
  /** The first page of a month's withdrawals. */
  log: (month: string) => Promise<Logged[] | { data?: Logged[] | null }>
  /** The route that confirms it, and the working days that it names. */
  resultPage: string
  days: () => number | null | undefined
}

/** Sends a withdrawal once, and gives way to its result. When an answer is lost, the log says whether it arrived. */
export function useWithdrawal({ way, amount, log, resultPage, days }: WithdrawalOptions) {
  const page = usePage()

  /** When so much was taken out: the entries of a log have no ids. */
  async function timesOf(month: string, cents: number) {
    const entries = listOf(await log(month)).filter((entry) => Math.abs(toCents(entry.amount)) === cents)
    return entries.map(({ created_at }) => created_at)
  }

  const showResult = (named = days()) => page.alive && replace(resultPage, { days: named ?? undefined })

  const charge = useCharge({
    wish: () => `withdrawal ${way()} ${toCents(amount())}`,
    where: '提现记录',
    async before() {
      const month = monthOf()
      const cents = toCents(amount())
      return { month, cents, times: await timesOf(month, cents) }
    },
    async find({ month, cents, times }) {
      const now = await timesOf(month, cents)
      return now.length > times.length || now.some((time) => !times.includes(time))
    },
    onFound: () => showResult(),
  })

  /** `order` should send what stood in the form at the tap: it runs after the log was read. */
  return function withdraw(order: () => Promise<unknown>) {
    const named = days()
    return charge.send({ order, onAnswer: () => showResult(named) })
  }
}
