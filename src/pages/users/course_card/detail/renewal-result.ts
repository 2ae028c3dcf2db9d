import type { CardPurchaseStatus } from '@/api/CourseCardApi'
import type { Poll } from '@/hooks/asking/use-poll'

export const isRenewed = ({ status }: CardPurchaseStatus) => status === 10

/** Paid or cancelled: there is nothing more to wait for. */
export const isDecided = (order: CardPurchaseStatus) => isRenewed(order) || order.status === -10

export function renewalResult({ answer, left, waiting }: Poll<CardPurchaseStatus>, isUnpaid: boolean) {
  if (answer && isRenewed(answer)) return { state: 'success', title: '支付成功' } as const
  if (answer && isDecided(answer)) return { state: 'failed', title: '已取消' } as const
  const isPaying = answer?.status === 0
  // Nobody who gave up paying is kept waiting; should the money arrive after all, the order settles.
  if (isUnpaid && isPaying) return { state: 'waiting', title: '尚未支付' } as const
  if (waiting) return { state: 'busy', title: '确认购买结果', text: `请耐心等待，倒计时 ${left}s` } as const
  return { state: 'waiting', title: isPaying ? '支付中' : '查询超时' } as const
}
