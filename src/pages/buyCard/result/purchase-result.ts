import type { CardPurchaseStatus } from '@/api/CourseCardApi'
import type { Poll } from '@/hooks/asking/use-poll'

const titles = { timeout: '查询超时', wait: '支付中', success: '支付成功', install: '分期中' }
type State = keyof typeof titles

/** The same status says one thing of a card and another of everything else. */
const statesOfCards: Record<number, State> = { 8: 'wait', 10: 'success', 18: 'install' }
const statesOfOthers: Record<number, State> = { 10: 'wait', 15: 'success', 18: 'install' }

const stateOf = ({ type, status }: CardPurchaseStatus) =>
  (type === 100 ? statesOfCards : statesOfOthers)[status] ?? 'timeout'

export const isBought = (purchase: CardPurchaseStatus) => /success|install/.test(stateOf(purchase))

export function purchaseResult(
  { answer, left, waiting, settled }: Poll<CardPurchaseStatus>,
  isUnpaid: boolean,
): { state: 'success' | 'waiting' | 'busy'; title: string; text?: string } {
  const title = titles[answer ? stateOf(answer) : 'timeout']
  if (settled) return { state: 'success', title }
  // Nobody who gave up paying is kept waiting; should the money arrive after all, the order settles.
  if (isUnpaid && answer) return { state: 'waiting', title: '尚未支付' }
  if (waiting) return { state: 'busy', title: '确认购买结果', text: `请耐心等待，倒计时 ${left}s` }
  return { state: 'waiting', title }
}
