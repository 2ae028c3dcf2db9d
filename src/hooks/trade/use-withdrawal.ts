import { listOf } from '@/api/answers'
import type { Amount } from '@/api/types'
import { replace, usePage } from '@/shell'
import { monthOf } from '@/utils/time'
import { useCharge } from './use-charge'

interface Logged {
  amount?: Amount | null
  created_at?: string | null
}

interface WithdrawalOptions {
  /** Names the balance that the money leaves: "partner 7". */
  account: () => string
  /** The first page of a month's withdrawals. */
  log: (month: string) => Promise<Logged[] | { data?: Logged[] | null }>
  /** The route that confirms it, and the working days that it names. */
  resultPage: string
  days: () => number | null | undefined
}

/** Sends a withdrawal once, and gives way to its result. When an answer is lost, the log says whether it arrived. */
export function useWithdrawal({ account, log, resultPage, days }: WithdrawalOptions) {
  const page = usePage()

  /** The entries of a log have no ids. */
  async function entriesOf(month: string) {
    return listOf(await log(month)).map(({ created_at, amount }) => `${created_at} ${amount}`)
  }

  const showResult = (named = days()) => page.alive && replace(resultPage, { days: named ?? undefined })

  const charge = useCharge({
    wish: () => `withdrawal ${account()}`,
    where: '提现记录',
    before: async () => ({ month: monthOf(), entries: await entriesOf(monthOf()) }),
    async find({ month, entries }) {
      const now = await entriesOf(month)
      return now.length > entries.length || now.some((entry) => !entries.includes(entry))
    },
    onFound: () => showResult(),
  })

  /** `order` should send what stood in the form at the tap: it runs after the log was read. */
  return function withdraw(order: () => Promise<unknown>) {
    const named = days()
    return charge.send({ order, onAnswer: () => showResult(named) })
  }
}
