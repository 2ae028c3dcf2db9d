/*
 * Lets welfare cards pay a share of a studio's course card. One endpoint lists the cards that
 * could pay, and the function returned here splits the share over the cards an order names. Both
 * go through the same test of provider, organisation and hall. Balances stay untouched until the
 * order calls `take`.
 */
import type { ConsumeCardList, Privilege } from '../../src/api/records/orders.ts'
import type { Member } from '../account/data/members.ts'
import { refuse } from '../answers.ts'
import { hallOf, isOnline } from '../booking/data/halls.ts'
import type { Studio } from '../core.ts'
import { yuan } from '../formats.ts'
import { cardOffers } from './data/card-offers.ts'
import { consumeRatio, provider } from './data/welfare-cards.ts'
import { welfareCards } from './welfare-cards.ts'

interface Seller {
  org?: number
  hall: number
}

/** Welfare cards pay a share of a course card of the studios, several of them one after the other. */
export function welfareShares(studio: Studio) {
  const { cardsOf, describe, checkCode } = studio.use(welfareCards)

  const usable = (member: Member, { org, hall }: Seller, bizId: unknown) =>
    bizId === provider.biz_id && org === provider.org && !isOnline(hall) ? cardsOf(member) : []

  studio.get('hallcore/member/member/card/index', ({ member, query }): ConsumeCardList => {
    const offer = cardOffers.find(({ id }) => id === Number(query.course_card_spec_id))
    // A known offer decides the hall; the one in the query counts where no offer matches.
    const hall = offer?.terms.hall ?? Number(query.hall_id)
    const cards = usable(member, { org: hallOf(hall)?.organization_id, hall }, query.biz_id)
    return {
      consume_ratio: consumeRatio * 100,
      cards: cards.filter(({ balance }) => balance > 0).map((card) => describe(card, card.balance)),
    }
  })

  /** What the cards that an order names take off a price, in cents. */
  return (
    member: Member,
    seller: Seller,
    price: number,
    asked: { consume_cards?: number[]; biz_id?: string },
  ) => {
    // What the cards may still pay, used up in the order they are named. For a price of 10000 at a
    // ratio of 0.5, cards holding 3000 and 4000 pay 3000 and 2000.
    let open = Math.round(price * consumeRatio)
    // The set drops repeated ids, since a card named twice would be counted twice against one
    // unchanged balance. No ids at all give no parts and 0 cents.
    const parts = [...new Set(asked.consume_cards)].map((id) => {
      const card =
        usable(member, seller, asked.biz_id).find((one) => one.id === Number(id)) ??
        refuse(400, 'CARD_NOT_FOUND', '耗卡不存在')
      const cents = Math.min(card.balance, open)
      open -= cents
      return { card, cents }
    })
    const cents = parts.reduce((sum, part) => sum + part.cents, 0)
    return {
      cents,
      privileges: parts
        .filter((part) => part.cents > 0)
        .map(({ card, cents }): Privilege => ({
          id: card.id,
          amount: yuan(cents),
          detail: { set_name: card.name, original_id: card.number, card_id: card.id },
        })),
      // The sum of all cards is held against each card's threshold, so small parts can need a code
      // together.
      checkCode(code?: string) {
        if (parts.some(({ card }) => card.codeFrom && cents >= card.codeFrom)) checkCode(member, code)
      },
      take: () => parts.forEach((part) => (part.card.balance -= part.cents)),
    }
  }
}
