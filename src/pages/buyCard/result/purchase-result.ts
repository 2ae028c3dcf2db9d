/*
 * Words the title of a purchase by the state read from its answer; no answer counts as a timeout.
 */
import type { CardPurchaseStatus } from '@/api/CourseCardApi'
import { purchaseState } from '@/hooks/trade/cards/card-orders'

const titles = { timeout: '查询超时', wait: '支付中', success: '支付成功', install: '分期中' }

export const purchaseTitle = (answer?: CardPurchaseStatus) =>
  titles[answer ? purchaseState(answer) : 'timeout']
