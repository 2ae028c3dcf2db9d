import type { ConsumeCard } from '@/api/records/orders'

/** A card's name, with its number at the provider when it has one. */
export const cardTitle = ({ set_name, original_id }: Pick<ConsumeCard, 'set_name' | 'original_id'>) =>
  Number(original_id) ? `${set_name}(${original_id})` : set_name

/** Paying so much with the card has to be proven by a code. */
export const needsCode = ({ consume_amount, exemption_amount }: ConsumeCard) =>
  Number(exemption_amount) > 0 && Number(consume_amount) >= Number(exemption_amount)

/** Only cards of one provider pay together. */
export function fitsChosen(cards: ConsumeCard[], chosen: number[], { provider_id }: ConsumeCard) {
  const first = cards.find(({ id }) => id === chosen[0])
  return !first || first.provider_id === provider_id
}

/** Cards pay in the order in which they were ticked. */
export const toggleCard = (chosen: number[], id: number) =>
  chosen.includes(id) ? chosen.filter((one) => one !== id) : [...chosen, id]
