import type { CardPurchaseStatus } from '@/api/CourseCardApi'
import type { Id } from '@/api/types'
import { formatAddress, parseAddress } from '@/shell'

type State = 'timeout' | 'wait' | 'success' | 'install'

/** The same status says one thing of a card and another of everything else. */
const statesOfCards: Record<number, State> = { 8: 'wait', 10: 'success', 18: 'install' }
const statesOfOthers: Record<number, State> = { 10: 'wait', 15: 'success', 18: 'install' }

export const purchaseState = ({ type, status }: CardPurchaseStatus) =>
  (type === 100 ? statesOfCards : statesOfOthers)[status] ?? 'timeout'

export const isBought = (purchase: CardPurchaseStatus) => /success|install/.test(purchaseState(purchase))

export const cardResultAddress = (orderid: Id, org_id: Id = '') =>
  formatAddress(parseAddress('pages/buyCard/result/index', { orderid, org_id }))

/** Where a member sees whether a card was bought, or its next period paid. */
export const ownCards = { title: '我的课程卡', address: '/pages/users/course_card/list/index' }
