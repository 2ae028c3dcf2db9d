import { orderStatus, type CoachPrivateOrder } from '@/api/records/workbench'
import { maskPhone } from '@/utils/text'

/** Other statuses have no name. */
export const statusNames: Record<number, string> = {
  [orderStatus.waiting]: '待确认',
  [orderStatus.confirmed]: '已确认',
  [orderStatus.cancelled]: '已取消',
}

export const awaitsAnswer = ({ status }: CoachPrivateOrder) => status === orderStatus.waiting

/** A coach learns the member's whole number only by answering the order. */
export function shownMobile(order: CoachPrivateOrder) {
  const mobile = order.course_detail.member_mobile ?? ''
  return awaitsAnswer(order) ? maskPhone(mobile) : mobile
}
