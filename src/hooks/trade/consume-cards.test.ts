/*
 * Runs the welfare card rules on plain records, with no server or page. A builder supplies a valid
 * card, and each case overrides only the fields its rule reads, so the amounts in the tables
 * decide the outcome.
 */
import { expect, test } from 'vitest'
import type { ConsumeCard } from '@/api/records/orders'
import { cardTitle, classNeedsCode, fitsChosen, needsCode, toggleCard } from './consume-cards'

const card = (some: Partial<ConsumeCard>): ConsumeCard => ({
  id: 1,
  provider_id: 1,
  set_name: '公益卡',
  balance: 100,
  consume_amount: 30,
  ...some,
})

test('a card is named with its number, unless it has none', () => {
  expect([8801, 0, '', undefined].map((original_id) => cardTitle(card({ original_id })))).toEqual([
    '公益卡(8801)',
    '公益卡',
    '公益卡',
    '公益卡',
  ])
})

test.each([
  ['30.00', '25.00', true],
  ['30.00', '30', true],
  // As text the 9 would be more.
  ['9.00', '25.00', false],
  ['30.00', undefined, false],
  ['30.00', 0, false],
])('taking %s with a code from %s on: needs one %s', (consume_amount, exemption_amount, needs) => {
  // The limit itself counts: 30.00 against 30 needs a code. A limit of 0 or none never does,
  // whatever is taken.
  expect(needsCode(card({ consume_amount, exemption_amount }))).toBe(needs)
})

test.each([
  ['30.00', undefined, false],
  ['30.00', '60.00', true],
  // Little is left on the card.
  ['60.00', '20.00', true],
])(
  'a place of %s, of which the card pays %s, needs a code from 50 on: %s',
  (consume_amount, amount, needs) => {
    const consumeCard = card({ consume_amount, exemption_amount: '50.00' })
    // With no privileges the amount taken is undefined, so `needsCode` falls back on the card's
    // own 30.00, which is below 50.
    const price = { privileges: amount ? [{ amount, detail: { set_name: '', amount } }] : [] }
    const ofUse = (isPaywelfare: boolean) => classNeedsCode({ isPaywelfare, consumeCard }, price)
    expect([ofUse(true), ofUse(false)]).toEqual([needs, false])
  },
)

test('cards pay in the order of their ticks, and only those of one provider together', () => {
  const cards = [card({ id: 1 }), card({ id: 2 }), card({ id: 3, provider_id: 2 })]
  const open = (chosen: number[]) => cards.filter((one) => fitsChosen(cards, chosen, one)).map(({ id }) => id)
  // Goes from [] to [2] to [2, 1]; card 2, ticked first, sets the provider.
  const ticked = [2, 1].reduce(toggleCard, [])
  expect([ticked, open(ticked)]).toEqual([
    [2, 1],
    [1, 2],
  ])
  // Toggling the same ids again empties the choice, which reopens card 3 of the other provider.
  expect(open([2, 1].reduce(toggleCard, ticked))).toEqual([1, 2, 3])
})
