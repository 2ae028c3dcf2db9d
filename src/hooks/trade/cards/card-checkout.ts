/** The rules of paying for a course card, or for its next period: what the server is asked, and what a tap does. */
import type { CardPriceRequest, CardPurchaseRequest, CardSpec, RenewalRequest } from '@/api/CourseCardApi'
import type { MemberCoupon } from '@/api/records/coupons'
import type { InstallmentPlan } from '@/api/records/course-cards'
import { channels, type ConsumeCard, type PriceCalculation } from '@/api/records/orders'
import type { Id } from '@/api/types'
import { formatAddress, parseAddress } from '@/shell'
import { fromCents, toCents } from '@/utils/money'
import { needsCode } from '../consume-cards'
import { orderOrigin } from '../order-origin'

/** The welfare cards that may pay a part. */
export interface Welfare {
  bizId: string
  offered: ConsumeCard[]
  /** Those that the member has confirmed, in the order in which they are to pay. */
  chosen: ConsumeCard[]
}

export interface Purchase {
  card: CardSpec
  /** When it is a package of cards. */
  packageId?: Id
  hallId: Id
  isIos: boolean
  /** Cards for the studios are no digital goods. */
  isStudio: boolean
  welfare: Welfare
  coupon?: MemberCoupon
  plan?: InstallmentPlan
  /** Of a discount that came with a link. It rules out every other. */
  discountId?: Id
}

const welfareFields = ({ bizId, chosen }: Welfare) =>
  chosen.length ? { consume_cards: chosen.map(({ id }) => id), biz_id: bizId } : {}

export const leavesWelfareUnused = ({ offered, chosen }: Welfare) => offered.length > 0 && !chosen.length

export function priceRequest(purchase: Purchase): CardPriceRequest {
  const { card, packageId, hallId, welfare, coupon, plan, discountId } = purchase
  const ofCard = { course_card_id: card.course_card_id, course_card_spec_id: card.id }
  return {
    ...(packageId ? { pack_promotion_id: packageId, hall_id: card.hall_id } : { ...ofCard, hall_id: hallId }),
    ...(card.promotion_item_id && { promotion_item_id: card.promotion_item_id }),
    ...welfareFields(welfare),
    ...(plan && {
      ...ofCard,
      course_card_spec_id: plan.course_card_spec_id,
      installment_term_count: plan.items?.length ?? plan.term_count,
    }),
    ...(discountId && !card.temporary_discount_error && { temporary_discounts_id: discountId }),
    ...(coupon && { privileges: { coupon: { id: coupon.member_coupon_id } } }),
  }
}

/** The purchase then has neither coupon, plan nor discount: see `atApplePrice`. */
export const paysWithApple = ({
  isIos,
  isStudio,
  welfare,
}: Pick<Purchase, 'isIos' | 'isStudio'> & { welfare?: Welfare }) =>
  isIos && !isStudio && !welfare?.offered.length

export const purchaseRequest = (purchase: Purchase, code?: string): CardPurchaseRequest => ({
  ...priceRequest(purchase),
  ...orderOrigin(purchase.isIos),
  org_id: purchase.card.organization_id,
  payment: { channel: paysWithApple(purchase) ? channels.apple : channels.wechat },
  ...(code && { verify_code: code }),
})

/** Of the chosen cards, the one that asks for a code soonest decides. */
export function asksCode({ card, welfare, discountId }: Purchase, price: PriceCalculation) {
  const deduction = (toCents(card.original_price) || toCents(card.price)) - toCents(price.actual_price)
  return !discountId && welfare.chosen.some((one) => needsCode(one, fromCents(deduction)))
}

/** What a tap on the buy button leads to. */
export function nextStep(purchase: Purchase, price: PriceCalculation) {
  const { isIos, welfare, discountId, coupon } = purchase
  if (isIos && welfare.offered.length) return 'miniProgram'
  if (leavesWelfareUnused(welfare) && !discountId && !coupon) return 'reminder'
  return asksCode(purchase, price) ? 'code' : 'order'
}

/** On an iPhone welfare cards pay only in the mini program, on its page of the same name. */
export function miniProgramPath({ card, packageId, hallId, welfare }: Purchase) {
  const query = packageId
    ? { promotion_id: packageId }
    : { id: card.id, hall_id: hallId, biz_id: welfare.bizId }
  return formatAddress(parseAddress('pages/buyCard/detail/index', query))
}

/** The first period of a plan, in yuan: its price, and what is left of that to pay. */
export function firstPeriod({ coupon, welfare }: Purchase, price: PriceCalculation) {
  const cents = toCents(price.installment_items?.[0]?.amount) || 0
  const off = coupon || welfare.chosen.length ? toCents(price.privilege_total) || 0 : 0
  return { amount: fromCents(cents), waitPrice: fromCents(cents - off) }
}

/** Asks the price of the next period, and orders it. */
export const renewalRequest = (periodId: Id, welfare: Welfare): RenewalRequest => ({
  ...orderOrigin(),
  payment: { channel: channels.wechat },
  installments_id: periodId,
  ...welfareFields(welfare),
})
