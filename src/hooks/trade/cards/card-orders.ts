import { listOf } from '@/api/answers'
import { courseCardApi, type CardPurchaseStatus } from '@/api/CourseCardApi'
import type { Id } from '@/api/types'
import { formatAddress, parseAddress } from '@/shell'
import { certain } from '../use-charge'

type State = 'timeout' | 'wait' | 'success' | 'install'

/** The same status says one thing of a card and another of everything else. */
const statesOfCards: Record<number, State> = { 8: 'wait', 10: 'success', 18: 'install' }
const statesOfOthers: Record<number, State> = { 10: 'wait', 15: 'success', 18: 'install' }

export const purchaseState = ({ type, status }: CardPurchaseStatus) =>
  (type === 100 ? statesOfCards : statesOfOthers)[status] ?? 'timeout'

export const isBought = (purchase: CardPurchaseStatus) => /success|install/.test(purchaseState(purchase))

export const cardResultAddress = (orderid: Id, org_id: Id = '') =>
  formatAddress(parseAddress('pages/buyCard/result/index', { orderid, org_id }))

const heldCards = async () => listOf(await courseCardApi.getCardList(true)).map(({ id }) => id)

/** How a charge finds a card that was bought unawares. Both looks answer with the address that shows it. */
export const cardLookups = (orgId: () => Id | undefined) => ({
  kind: 'card' as const,
  where: '我的课程卡',
  before: heldCards,
  async find(before: number[]) {
    const hasNewCard = (await heldCards()).some((id) => !before.includes(id))
    return hasNewCard && '/pages/users/course_card/list/index'
  },
  async findPaid(orderId: Id) {
    const status = certain(await courseCardApi.getSearchDeatil(orderId, orgId()))
    return isBought(status) && cardResultAddress(orderId, orgId())
  },
})
