import { replace, usePage } from '@/shell'
import { useCharge } from './use-charge'

interface WithdrawalOptions {
  /** Names the balance that the money leaves, whatever the sum and the account that it goes to: "partner 7". */
  balance: () => string
  /** The address of its withdrawals. */
  log: () => string
  /** The route that confirms it, and the working days that it names. */
  resultPage: string
  days: () => number | null | undefined
}

/** Sends a withdrawal once, and gives way to its result. */
export function useWithdrawal({ balance, log, resultPage, days }: WithdrawalOptions) {
  const page = usePage()
  const charge = useCharge({
    wish: () => `withdrawal ${balance()}`,
    where: {
      title: '提现记录',
      get address() {
        return log()
      },
    },
  })

  return function withdraw(order: () => Promise<unknown>) {
    const named = days() ?? undefined
    return charge.send({ order, onAnswer: () => page.alive && replace(resultPage, { days: named }) })
  }
}
