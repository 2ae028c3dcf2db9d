/*
 * Opens partner links and checks two results: the page on top afterwards and the partner id left
 * in storage. The cases cover products, related pages and invitations, along with values that
 * match no page and names that are hard to decode.
 */
import { expect, test } from 'vitest'
import { formatAddress, pages, storage } from '@/shell'
import { useAppStore } from '@/store'
import { inPage } from '../../../tests/in-page'
import { handlePartnerLink } from './partner-link'

const home = '/pages/index/index'

// An unknown product or page leaves the member at home. Number('constructor') is NaN, so that word
// can't reach a property which every object inherits. The friend's name holds an encoded "&",
// which has to come through as part of the name and not split the query.
test.each([
  ['a class', 'product_type=0&product_id=5', '/pages/course/detail/index?id=5'],
  ['cards at a special price', 'product_type=9&product_id=5', '/pages/buyCard/detail/index?promotion_id=5'],
  ['an unknown product', 'product_type=77&product_id=5', home],
  ['the cards', 'related_page=3', '/pages/buyCard/list/index?mode=2'],
  ['home', 'related_page=1', home],
  ['a word of JavaScript', 'related_page=constructor', home],
  [
    'a friend, named with signs',
    'partner_name=%E6%9E%97%26%E6%9D%8E',
    `/pages/users/login/index?partner_name=${encodeURIComponent('林&李')}`,
  ],
])('a link to %s', async (_, query, address) => {
  // Mounting a page first gives the home page that links without a target stay on.
  await inPage(() => undefined)
  await handlePartnerLink(`https://www.lumora.example/share?partner_id=8&${query}`)
  const { route, query: opened } = pages().at(-1)!
  expect(formatAddress({ route, query: opened })).toBe(address)
  expect(storage.get('partner_member_id')).toBe('8')
})

// The percent sign is followed by no hex digits, so decodeURIComponent would throw on this name.
test('a name that can’t be decoded arrives as it stands', async () => {
  await inPage(() => undefined)
  await handlePartnerLink('https://www.lumora.example/share?partner_id=8&partner_name=100%瑜伽')
  expect(pages().at(-1)?.query).toEqual({ partner_name: '100%瑜伽' })
})

test('whoever is logged in needs no invitation, and a link without a partner forgets the last one', async () => {
  await inPage(() => undefined)
  useAppStore().changeLoginStatus(true)
  await handlePartnerLink('https://www.lumora.example/share?partner_name=Lin')
  expect(pages().map(({ route }) => route)).toEqual(['pages/index/index'])
  // A link without partner_id stores an empty string over whatever id was kept before.
  expect(storage.get('partner_member_id')).toBe('')
})
