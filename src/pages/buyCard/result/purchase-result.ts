import type { CardPurchaseStatus } from '@/api/CourseCardApi'
import type { Poll } from '@/hooks/asking/use-poll'
import { purchaseState } from '@/hooks/trade/cards/card-orders'

const titles = { timeout: '查询超时', wait: '支付中', success: '支付成功', install: '分期中' }

export function purchaseResult(
  { answer, left, waiting, settled }: Poll<CardPurchaseStatus>,
  isUnpaid: boolean,
): { state: 'success' | 'waiting' | 'busy'; title: string; text?: string } {
  const title = titles[answer ? purchaseState(answer) : 'timeout']
  if (settled) return { state: 'success', title }
  // Nobody who gave up paying is kept waiting; should the money arrive after all, the order settles.
  if (isUnpaid && answer) return { state: 'waiting', title: '尚未支付' }
  if (waiting) return { state: 'busy', title: '确认购买结果', text: `请耐心等待，倒计时 ${left}s` }
  return { state: 'waiting', title }
}
