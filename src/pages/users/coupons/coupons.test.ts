/*
 * Checks where coupons are spent, how many may be bought, how a purchase is paid and what the
 * wallet shows after a code. The first tests call plain functions; the later ones log a demo
 * member in and run the page's logic against the practice server, with payments collected in a
 * list.
 */
import { expect, test, vi } from 'vitest'
import { hallCourseApi, type CouponOffer } from '@/api/HallCourseApi'
import type { MemberCoupon } from '@/api/records/coupons'
import { enterAs } from '@/ums/demo'
import { members } from '../../../../server/account/members'
import { coupons } from '../../../../server/trade/coupons'
import { inPage } from '../../../../tests/in-page'
import { useLine } from '../../../../tests/line'
import { payingMember, tapInDoubt } from '../../../../tests/paying'
import { useStudio } from '../../../../tests/studio'
import { useCouponPurchase } from './detail/use-coupon-purchase'
import { useWallet } from './list/use-wallet'
import { mostToBuy, purchaseNotes, readOffer } from './offers'
import { spendingPage } from './spending'

// For issuer 1 a lone use of 7 leads straight to the VIP page, but 3 and 7 together lead to the
// coupon's own page.
test.each([
  [1, [7], '/pages/users/vip/index'],
  [1, [4], undefined],
  [1, [3, 7], '/pages/users/coupons/coupondetail/index'],
  [2, [7], '/pages/course/index?mode=1'],
  [3, [7], '/pages/users/coupons/coupondetail/index'],
])('a coupon of issuer %i for %j is spent at %s', (business_type, member_use_limit, page) => {
  expect(spendingPage({ business_type, member_use_limit, coupon_group: 1 } as MemberCoupon)).toBe(page)
})

// The smaller of limit and stock holds, and a missing one doesn't bind. With a stock of 0 the
// answer is still 1, not 0.
test.each([
  [{ purchase_limit: 2, amount: 5 }, 2],
  [{ purchase_limit: 5, amount: 3 }, 3],
  [{ purchase_limit: 5, amount: 0 }, 1],
  [{ amount: 3 }, 3],
  [{}, Infinity],
])('of %j one may buy %d', (offer, most) => {
  expect(mostToBuy(offer as CouponOffer)).toBe(most)
})

// '3' and '{"id":1}' are valid JSON, yet count as absent too, since they don't make a full offer.
test('what cannot be read counts as absent', () => {
  expect(['{"id":', '3', '{"id":1}', undefined].map(readOffer)).toEqual(Array(4).fill(undefined))
  const uses = ['[3,6,1]', '[1', '{}'].map(
    (use_limit) => purchaseNotes({ use_limit } as CouponOffer).使用限制,
  )
  expect(uses).toEqual(['购卡/约团课', '', ''])
})

test('three at 9.9 cost 29.7, once, though WeChat reports a failure and the member taps on', async () => {
  useLine()
  await enterAs('coach')
  const paid = payingMember('unconfirmed')
  const [offer] = await hallCourseApi.getSecuritiesList({ access_channel: 6, status: 1, type: 1 })
  const purchase = await inPage(() => useCouponPurchase(offer!), 'pages/users/coupons/detail/index')
  purchase.count = 3
  // Both calls start before either is answered, as two quick taps would; only one may reach the
  // payment.
  await Promise.all([purchase.buy(), purchase.buy()])
  await tapInDoubt(purchase.buy)
  // Compared exactly, so the total must be 29.7 without a stray binary fraction, and a second
  // payment would lengthen the list.
  expect(paid).toEqual([29.7])
  expect(await hallCourseApi.coupon({ use_limit: 1 }, 1)).toHaveLength(3)
})

test('who has spent a coupon at once may buy the next without a question', async () => {
  const studio = useStudio()
  const { demo } = studio.use(members)
  await enterAs('coach')
  const paid = payingMember()
  const [offer] = await hallCourseApi.getSecuritiesList({ access_channel: 6, status: 1, type: 1 })
  // Each purchase gets a page of its own, as if the member had come back to the shop.
  const open = () => inPage(() => useCouponPurchase(offer!), 'pages/users/coupons/detail/index')
  await (await open()).buy()
  const [bought] = await hallCourseApi.coupon({ use_limit: 1 }, 1)
  const booking = { use: 1, price: 8800, single: 8800, channel: 20 } as const
  const { means } = studio.use(coupons).payWith(demo.coach, bought!.member_coupon_id, booking)
  // Spends the first coupon before the second purchase, so the member no longer holds what the
  // first one brought.
  means.take('booked')
  await (await open()).buy()
  expect(paid).toHaveLength(2)
})

test('a refused code is kept, and an empty answer empties the tab', async () => {
  const line = useLine()
  await enterAs('fresh')
  const wallet = await inPage(useWallet)
  const found = await hallCourseApi.searchRedeem({ redeem_code: 'XIHU15' })
  await wallet.redeem(found, 'XIHU15')
  expect([wallet.code, wallet.lists[0]!.items.length]).toEqual(['', 2])
  // The code has been used up by now, so the server refuses it, and the dialog can offer it again.
  await expect(wallet.redeem(found, 'XIHU15')).rejects.toThrow()
  expect(wallet.code).toBe('XIHU15')

  // From here each request is answered with no data, which the list must take as empty rather than
  // keep its old rows.
  line.trouble = vi.fn(() => Response.json({ data: null }))
  await wallet.lists[0]!.refresh()
  expect(wallet.lists[0]!.items).toEqual([])
})
