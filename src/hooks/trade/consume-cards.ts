import type { ConsumeCard, PriceCalculation } from '@/api/records/orders'
import { toCents, type Yuan } from '@/utils/money'

/** A card's name, with its number at the provider when it has one. */
export const cardTitle = ({ set_name, original_id }: Pick<ConsumeCard, 'set_name' | 'original_id'>) =>
  Number(original_id) ? `${set_name}(${original_id})` : set_name

/** Taking so much from the card has to be proven by a code. */
export const needsCode = (card: ConsumeCard, taken: Yuan = card.consume_amount) =>
  toCents(card.exemption_amount) > 0 && toCents(taken) >= toCents(card.exemption_amount)

/**
 * Yuan that a class takes from the card that is to pay it. What the card says itself is for one place of the usual
 * length; the server's price is for what was chosen.
 */
export const takenByClass = (price?: PriceCalculation) => price?.privileges?.[0]?.detail?.amount

/**
 * Paying a class in this way has to be proven by a code: by what one usual place takes, though little may be left on
 * the card, or by what this class does.
 */
export const classNeedsCode = (
  { isPaywelfare, consumeCard }: { isPaywelfare: boolean; consumeCard?: ConsumeCard },
  price?: PriceCalculation,
) =>
  isPaywelfare &&
  consumeCard !== undefined &&
  (needsCode(consumeCard) || needsCode(consumeCard, takenByClass(price)))

/** Only cards of one provider pay together. */
export function fitsChosen(cards: ConsumeCard[], chosen: number[], { provider_id }: ConsumeCard) {
  const first = cards.find(({ id }) => id === chosen[0])
  return !first || first.provider_id === provider_id
}

/** Cards pay in the order in which they were ticked. */
export const toggleCard = (chosen: number[], id: number) =>
  chosen.includes(id) ? chosen.filter((one) => one !== id) : [...chosen, id]
