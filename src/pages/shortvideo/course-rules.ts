import type { CourseNode, ShortVideoDetail } from '@/api/ShortVideoApi'
import type { Amount } from '@/api/types'
import type { DiscountSingle } from '@/api/records/courses'
import { toCents } from '@/utils/money'

export const isPaid = ({ pay_type }: Pick<ShortVideoDetail, 'pay_type'>) => pay_type === 1

/** A trial lesson opens even while it is locked. */
export const isShut = ({ lock, is_trial }: CourseNode) => lock && is_trial !== 1

/** In cents. A VIP member without a factor pays the full price. */
export const vipPrice = (price: Amount, ratio?: number) => Math.round(toCents(price) * (Number(ratio) || 1))

/** Apple takes the full price: on an iPhone only a free offer counts. */
export const offerCounts = (offer: DiscountSingle | null | undefined, isIos: boolean) =>
  !!offer && (!isIos || toCents(offer.price) === 0)

/** The speeds of a lesson, as their lists write them. */
export const rates = ['0.8', '1', '1.2', '1.5', '2.0']
