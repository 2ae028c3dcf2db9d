import type { CardPurchaseStatus } from '@/api/CourseCardApi'
import type { Poll } from '@/hooks/asking/use-poll'

const statuses = { paying: 0, unknown: 2, paid: 10, cancelled: -10 }

export const isRenewed = ({ status }: CardPurchaseStatus) => status === statuses.paid

/** Asking again may still bring something new. */
export const isOpen = ({ status }: CardPurchaseStatus) => [statuses.paying, statuses.unknown].includes(status)

export function renewalResult({ answer, left, waiting }: Poll<CardPurchaseStatus>, isUnpaid: boolean) {
  if (answer && isRenewed(answer)) return { state: 'success', title: '支付成功' } as const
  // Nobody who gave up paying is kept waiting; should the money arrive after all, the order settles.
  if (waiting && !(isUnpaid && answer))
    return { state: 'busy', title: '确认购买结果', text: `请耐心等待，倒计时 ${left}s` } as const
  if (answer?.status === statuses.cancelled) return { state: 'failed', title: '已取消' } as const
  if (answer?.status !== statuses.paying) return { state: 'waiting', title: '查询超时' } as const
  return { state: 'waiting', title: isUnpaid ? '尚未支付' : '支付中' } as const
}
