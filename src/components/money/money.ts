import type { Amount } from '@/api/types'

/** Figures are shown as the server sends them. */
type Figure = Amount | null | undefined

export interface BalanceFigures {
  balance: Figure
  /** In withdrawals that aren't paid yet. */
  withdrawing: Figure
  unsettled: Figure
  total: Figure
}

export interface BalanceEntry {
  title?: string | null
  time?: string | null
  amount: Figure
  /** After the change. */
  balance: Figure
  remark?: string | null
}

export interface WithdrawalEntry extends Omit<BalanceEntry, 'balance'> {
  /** In words. */
  status?: string | null
  /** Why it was turned down. */
  refusal?: string | null
}

/** What a balance log asks for. Coaches and partners give income and expense opposite codes, so the page maps them. */
export interface BalanceQuestion {
  page: number
  month: string
  flow?: 'income' | 'expense'
}

export interface AccountField {
  key: string
  label: string
  /** Asks for the digits keyboard. */
  digits?: boolean
  maxlength?: string
}

export type AccountFacts = [caption: string, value: string | null | undefined][]

export const withoutBlanks = (facts: AccountFacts) => facts.filter(([, value]) => value)

/** "+50.00", "-50.00" */
export function withSign(amount: Figure): string {
  const text = String(amount ?? '')
  return text.includes('-') ? text : `+${text}`
}

export const lastFour = (accountNumber: string | null | undefined) => String(accountNumber ?? '').slice(-4)
