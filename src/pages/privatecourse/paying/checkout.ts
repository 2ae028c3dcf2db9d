/** The rules of paying for a private class that both pay pages follow. Where they differ, see `profiles.ts`. */
import type { PrivateBookingRequest, PrivatePriceRequest } from '@/api/PrivateCourseApi'
import type { UsableCard } from '@/api/records/classes'
import {
  channels,
  type ConsumeCard,
  type ConsumeCardList,
  type OrderPayment,
  type PriceCalculation,
} from '@/api/records/orders'
import type { PrivateCourseInfo } from '@/api/records/private-classes'
import type { Amount } from '@/api/types'
import { appConfig } from '@/config/app'
import { atApplePrice } from '@/hooks/trade/apple-price'
import { takenByClass } from '@/hooks/trade/consume-cards'
import { toCents } from '@/utils/money'

type CashType = 'wechat' | 'apple'
export type PayType = 'card' | CashType

/** Welfare cards of the provider `biz_id`. They pay a part, money the rest. */
export type Welfare = ConsumeCardList & { biz_id: string }

/** What is to be paid, and what the member has to pay it with. */
export interface Terms {
  course: PrivateCourseInfo
  /** How many times the standard length. */
  rate?: number
  /** Each of a coach's venues may have its own price. */
  hasVenue?: boolean
  isOnline: boolean
  isIos: boolean
  cards: UsableCard[]
  welfare?: Welfare
}

/** What the member has chosen. It holds for as long as it can pay. */
export interface Choice {
  payType?: PayType
  cardId?: number
  consumeCardId?: number
  isPaywelfare?: boolean
}

/** How the class is paid now: price and order follow from it alone. */
export interface Checkout extends Terms {
  payType: PayType
  card?: UsableCard
  /** None where no welfare card is offered. */
  consumeCard?: ConsumeCard
  isPaywelfare: boolean
}

/** What a page decides for itself of the way that pays. */
export interface PayRules {
  /** How money is paid here, offered or not. */
  defaultPayType(terms: Terms): CashType
  takesWelfare(terms: Terms): boolean
}

/** What a page's requests say of the class, beside the payment. */
export type ClassFields = Omit<PrivatePriceRequest, 'type' | 'amount' | 'payment' | 'member_point'>

export const hasPrice = ({ course }: Terms) => toCents(course.price) > 0

/** On an iPhone only Apple may take money for what is used inside the app. */
export const isDigitalOnIos = ({ isIos, isOnline }: Terms) => isIos && isOnline

const isPeriodCard = ({ type }: UsableCard) => type === 2

/** A card that runs for a time pays for the standard length only. */
const isBarredByLength = (card: UsableCard, rate = 1) => rate !== 1 && isPeriodCard(card)

export const isCardDisabled = (card: UsableCard, rate?: number) =>
  Boolean(card.leave) || isBarredByLength(card, rate)

export const isCourseCardUnavailable = ({ cards, rate }: Terms) =>
  cards.length > 0 && cards.every((card) => isBarredByLength(card, rate))

export const isPayable = (terms: Terms) => hasPrice(terms) || terms.cards.some(({ leave }) => !leave)

function offeredWelfareCards(rules: PayRules, terms: Terms) {
  const { cards, order_type, error } = terms.welfare ?? {}
  const hasTerms = order_type === 1 || order_type === 2 || error === 'consume_limited'
  return (hasTerms && terms.course.current_status !== 2 && rules.takesWelfare(terms) && cards) || []
}

export function checkoutOf(rules: PayRules, terms: Terms, choice: Choice): Checkout {
  const usable = terms.cards.filter((one) => !isCardDisabled(one, terms.rate))
  const card = usable.find(({ id }) => id === choice.cardId) ?? usable[0]
  const offered = offeredWelfareCards(rules, terms)
  const consumeCard = offered.find(({ id }) => id === choice.consumeCardId) ?? offered[0]

  // Apple, where it is offered, comes before the course card.
  const cashType = rules.defaultPayType(terms)
  const wanted = choice.payType ?? (cashType === 'apple' ? 'apple' : 'card')
  const payType = wanted === 'card' && card ? 'card' : cashType
  const isPaywelfare = Boolean(choice.isPaywelfare && consumeCard) && payType !== 'card'
  return { ...terms, payType, card, consumeCard, isPaywelfare }
}

/** Nothing while nothing that was chosen can pay. */
function paymentOf(checkout: Checkout): OrderPayment | undefined {
  const { payType, card, isPaywelfare, welfare, consumeCard } = checkout
  if (payType === 'card') return card && { channel: channels.courseCard, member_course_card_id: card.id }
  if (isPaywelfare && welfare && consumeCard) {
    return { channel: channels.welfareCard, biz_id: welfare.biz_id, card_id: consumeCard.id }
  }
  return hasPrice(checkout) ? { channel: payType === 'apple' ? channels.apple : channels.wechat } : undefined
}

export function priceRequest(
  checkout: Checkout,
  fields: ClassFields,
  member_point?: string,
): PrivatePriceRequest | undefined {
  const payment = paymentOf(checkout)
  return payment && { ...fields, type: 2, amount: 1, payment, member_point }
}

/** Apple has one product, and so one price, for all lengths. None where something else pays. */
export const applePriceOf = ({ payType, isPaywelfare, course }: Checkout) =>
  payType === 'apple' && !isPaywelfare ? atApplePrice(course).price : undefined

export function orderRequest(
  checkout: Checkout,
  fields: ClassFields,
  { start, remark, code }: { start: string; remark: string; code: string },
): PrivateBookingRequest {
  const payment = paymentOf(checkout)!
  const [date = '', start_time = ''] = start.split(' ')
  return {
    ...fields,
    amount: 1,
    date,
    start_time,
    payment,
    ...(payment.channel === channels.welfareCard && { order_type: checkout.welfare?.order_type }),
    ...(payment.channel === channels.apple && {
      apple_product_id: checkout.course.apple_product_id ?? undefined,
    }),
    ...(code && { verify_code: code }),
    ...(remark && { remark }),
    from: 'app',
    extra: { app_id: appConfig.wxAppId },
  }
}

/** The total that the server worked out, in yuan or in uses of a course card. */
export function getPrice({ payType, card }: Checkout, total?: Amount): string {
  if (payType !== 'card') return String(total ?? '0.00')
  return card && isPeriodCard(card) ? '0.00' : `${total ?? 0}次`
}

/**
 * Yuan that the welfare card may pay, and that it loses. The card itself only knows the usual length, before a venue is
 * chosen; what another class takes, the server's price says, and only once the card is to pay.
 */
export function welfareSums(
  checkout: Checkout,
  price?: PriceCalculation,
): { allowed?: Amount; taken?: Amount } {
  const { welfare, consumeCard: card, rate = 1, hasVenue } = checkout
  const taken = takenByClass(price)
  if (!card || rate !== 1 || hasVenue) return { allowed: taken, taken }
  const ofPlace = Number(card.need_pay_amount) > 0 ? card.balance : Number(card.consume_amount)
  const own = (welfare?.order_type === 1 ? card.actual_consume_amount : ofPlace) || '0.00'
  return { allowed: card.consume_amount, taken: taken ?? own }
}
