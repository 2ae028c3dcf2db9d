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
  expect(needsCode(card({ consume_amount, exemption_amount }))).toBe(needs)
})

test('a class needs a code by what it takes from the card, not by what one usual place would', () => {
  const consumeCard = card({ consume_amount: '30.00', exemption_amount: '50.00' })
  const needs = (isPaywelfare: boolean, amount?: string) =>
    classNeedsCode(
      { isPaywelfare, consumeCard },
      { privileges: amount ? [{ amount, detail: { set_name: '', amount } }] : [] },
    )
  expect([needs(true), needs(true, '60.00'), needs(false)]).toEqual([false, true, false])
})

test('cards pay in the order of their ticks, and only those of one provider together', () => {
  const cards = [card({ id: 1 }), card({ id: 2 }), card({ id: 3, provider_id: 2 })]
  const open = (chosen: number[]) => cards.filter((one) => fitsChosen(cards, chosen, one)).map(({ id }) => id)
  const ticked = [2, 1].reduce(toggleCard, [])
  expect([ticked, open(ticked)]).toEqual([
    [2, 1],
    [1, 2],
  ])
  expect(open([2, 1].reduce(toggleCard, ticked))).toEqual([1, 2, 3])
})
