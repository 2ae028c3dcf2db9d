/*
 * Maps a partner's balance changes and withdrawal orders to the entries that the money components
 * show, with times formatted and the account number cut by lastFour.
 */
import type { BalanceChange, PartnerWithdrawOrder } from '@/api/records/partner-income'
import { lastFour, type BalanceEntry, type WithdrawalEntry } from '@/components/money/money'
import { formatTime } from '@/utils/time'

export const changeEntry = ({ title, amount, balance, created_at }: BalanceChange): BalanceEntry => ({
  title,
  amount,
  balance,
  time: formatTime(created_at, 'YYYY-MM-DD HH:mm:ss'),
})

/**
 * Negative codes need computed keys. A status outside the table leaves the entry's status
 * undefined.
 */
const statusTexts: Record<number, string> = { 1: '待打款', 2: '已打款', [-1]: '已取消', [-2]: '已拒绝' }

export const withdrawalEntry = (order: PartnerWithdrawOrder): WithdrawalEntry => ({
  title: `提现-到账户(${lastFour(order.account_number)})`,
  time: formatTime(order.created_at, 'YYYY-MM-DD HH:mm'),
  amount: order.amount,
  status: statusTexts[order.status],
  remark: order.remark,
  refusal: order.refuse_remark,
})
