/*
 * Runs the offer and the purchase together in a page, against a simulated server. The tests cover
 * coupons and list price, failed and doubtful payments, Apple's price, and the day on which VIP
 * runs out. `open` mounts both and waits until a price is there, since `buy` does nothing without
 * one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { appleIap } from '@/platform/apple-iap'
import { payment } from '@/platform/payment'
import { ServiceError } from '@/platform/service'
import { pages, phone } from '@/shell'
import { notices } from '@/shell/notices'
import { enterAs } from '@/ums/demo'
import { inPage } from '../../../../tests/in-page'
import { useLine } from '../../../../tests/line'
import { arrival, payingMember, tapInDoubt } from '../../../../tests/paying'
import { useVipOffer } from './use-vip-offer'
import { useVipPurchase } from './use-vip-purchase'

let line: ReturnType<typeof useLine>
beforeEach(() => {
  // Only `Date` is faked; real timers keep the waiting helpers going. Months count from 0, so this
  // is 6 March 2030, and a year bought now lasts until 5 March 2031.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2030, 2, 6, 8, 40) })
  line = useLine({ tokenLifetime: 1e7 })
})
afterEach(() => {
  vi.useRealTimers()
  // `phone` is shared by the tests, so an iPhone set in one must not leak into the next.
  phone.os = 'android'
})

async function open() {
  const page = await inPage(() => {
    const offer = useVipOffer()
    return { offer, purchase: useVipPurchase(offer) }
  }, 'pages/users/vip/index')
  await vi.waitUntil(() => page.offer.price && !page.offer.detail.busy)
  return page
}

test('a year with a coupon: only after the tick, at the price shown, while the order names the list price', async () => {
  await enterAs('plain')
  const paid = payingMember()
  const { offer, purchase } = await open()
  await purchase.buy()
  expect(notices.toast?.text).toBe('请阅读并勾选Lumora瑜伽会员服务协议')

  purchase.hasAgreed = true
  await vi.waitUntil(() => offer.coupons.list.length)
  offer.coupons.chosenId = 5005
  await purchase.buy()
  // The coupon has just been chosen and its quote isn't there yet, so this tap must not pay the
  // old price.
  expect(paid).toEqual([])
  expect(await vi.waitUntil(() => offer.price)).toBe('149')
  // Two taps at once must end in a single payment of 149, though the order itself names 199.00.
  await Promise.all([purchase.buy(), purchase.buy()])
  await arrival('pages/users/vip/result')
  expect(paid).toEqual([149])
  expect(line.calls.find(({ path }) => path.endsWith('bundle/purchase'))?.body.actual_total).toBe('199.00')
  // No result page has told the app of it.
  expect((await open()).offer.validUntil).toBe('2031-03-05')
})

test('a payment that never began leads to no result: the next tap orders anew', async () => {
  await enterAs('plain')
  const wechat = vi.spyOn(payment, 'wechat').mockRejectedValue(new ServiceError('unavailable', ''))
  const { purchase } = await open()
  purchase.hasAgreed = true
  await purchase.buy()
  await purchase.buy()
  // Two payment attempts and an unchanged page show that the first failure left nothing behind to
  // block the second tap.
  expect([wechat.mock.calls.length, pages().at(-1)?.route]).toEqual([2, 'pages/users/vip/index'])
})

test("a visitor with an iPhone sees Apple's price", async () => {
  phone.os = 'ios'
  // Nobody has logged in here; the price comes from the bundle alone.
  expect((await open()).offer.price).toBe('228')
})

test('Apple is paid once, though the confirmation is lost and the member taps again', async () => {
  phone.os = 'ios'
  await enterAs('plain')
  const pay = vi.spyOn(appleIap, 'pay').mockImplementation(async ({ username }) => ({
    transactionIdentifier: 't1',
    transactionDate: '',
    transactionReceipt: 'receipt',
    transactionState: 'purchased',
    payment: { username },
  }))
  const { purchase } = await open()
  purchase.hasAgreed = true
  // Only the confirmation fails. The order and Apple's payment go through, which leaves the
  // outcome in doubt.
  line.trouble = ({ path }) =>
    path.endsWith('completepurchase') ? new TypeError('Failed to fetch') : undefined
  await purchase.buy()
  // Told once, without the path that failed.
  expect([notices.toast?.text, notices.dialogs]).toEqual(['提交结果未知，请先到“会员套餐”确认', []])
  await tapInDoubt(purchase.buy)
  expect(pay).toHaveBeenCalledOnce()
})

// The two times lie on either side of midnight: 0 days past the last day, then 1.
test.each([
  [new Date(2030, 2, 9, 23, 59), false, '2030-03-09'],
  [new Date(2030, 2, 10, 0, 1), true, undefined],
])('VIP until 9 March, at %s: on sale %s', async (now, isOnSale, validUntil) => {
  await enterAs('coach')
  vi.setSystemTime(now)
  expect((await open()).offer).toMatchObject({ isOnSale, validUntil })
})
