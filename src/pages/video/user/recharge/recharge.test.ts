/*
 * Plays whole purchases of a recharge: by WeChat, by coupon and in the App Store, for a plain
 * member, a VIP and a visitor. The open helper logs the member in, mounts coupons, balance and
 * useRecharge wired together, and waits until there is something to buy. The tests then start a
 * purchase and look at the orders on the line, the notices and the balance. The balance follows
 * through onCredited after the purchase, so it is waited for.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { useRecharge } from '@/hooks/trade/recharge/use-recharge'
import { useVideoBalance } from '@/hooks/trade/recharge/use-video-balance'
import { appleIap, type AppleTransaction } from '@/platform/apple-iap'
import { payment } from '@/platform/payment'
import { wechat } from '@/platform/wechat'
import { back, handOver, pages, phone } from '@/shell'
import { notices } from '@/shell/notices'
import { memberRequest, ums } from '@/ums'
import { inPage } from '../../../../../tests/in-page'
import { useLine } from '../../../../../tests/line'
import { tapInDoubt } from '../../../../../tests/paying'
import { member } from '../../../../../tests/studio'
import { useRechargeCoupons } from './use-recharge-coupons'

/**
 * The numbers are what member() takes; 0 is falsy, which makes open skip the login.
 */
const [visitor, plain, vip] = [0, 1, 2]

/**
 * The tab picks the offers: the default 0 is the one whose purchase adds days, 1 the one that adds
 * points.
 */
async function open(as: number, tab = 0) {
  const line = useLine()
  if (as) await ums.authService.login(member(as))
  const page = await inPage(() => {
    const coupons = useRechargeCoupons()
    const balance = useVideoBalance()
    const onCredited = () => [coupons.load(), balance.refresh()]
    return { coupons, balance, recharge: useRecharge({ coupon: () => coupons.chosen, onCredited }) }
  }, 'pages/video/user/recharge/index?partner_id=7')
  page.recharge.tab = tab
  const offers = page.recharge.tabs[tab]!
  // Coupons are awaited only for a member off the iPhone; for the others the list may stay empty
  // and the wait would never end.
  await vi.waitUntil(() => offers.selected && (!as || phone.os === 'ios' || page.coupons.list.length))
  const orders = () => line.calls.filter(({ path }) => path.endsWith('/recharge')).map(({ body }) => body)
  return { ...page, offers, orders, start: () => page.recharge.start(offers) }
}

/** The money is taken, whatever WeChat reports. */
const payInWechat = (reportsFailure = false) =>
  vi.spyOn(payment, 'wechat').mockImplementation((order) =>
    handOver(async () => {
      // The server books the payment before the error is thrown, so the app hears of a failure
      // although the money is gone.
      await memberRequest.post('demo/pay', order)
      if (reportsFailure) throw new Error('lost')
    }),
  )

function onIphone() {
  const { os } = phone
  phone.os = 'ios'
  // The phone is shared by all tests of this file, so its system is put back even when a test
  // fails.
  onTestFinished(() => void (phone.os = os))
}

test('two taps buy points once, and the balance follows', async () => {
  payInWechat()
  const { start, orders, balance } = await open(plain, 1)
  // The second tap comes before the first has finished, and must not make an order of its own.
  await Promise.all([start(), start()])
  // The partner is the one in the page's address, and stays a text.
  expect(orders()).toMatchObject([{ recharge_spec_id: 11, from: 5, channel: 30, partner_id: '7' }])
  await vi.waitFor(() => expect(balance.points).toBe(42))
})

test('a payment that reported failure but went through is not ordered again unasked', async () => {
  payInWechat(true)
  const { start, orders } = await open(plain)
  await start()
  expect(notices.toast?.text).toBe('支付失败')
  await tapInDoubt(start)
  // The tap after the reported failure has added no second order.
  expect(orders()).toHaveLength(1)
})

// WeChat is not stubbed here: the coupon leaves nothing to pay, so the purchase succeeds without
// it. The coupon then vanishes from the choice because onCredited loads the list again.
test('a coupon worth more than the price pays it all, and is dropped once it is used', async () => {
  const { start, coupons, balance } = await open(plain, 1)
  coupons.chosenId = coupons.list[0]!.member_coupon_id
  await start()
  expect(notices.toast?.text).toBe('充值成功')
  await vi.waitFor(() => expect([balance.points, coupons.chosen]).toEqual([42, undefined]))
})

test('an iPhone is offered what the App Store sells, and pays there', async () => {
  // Has to come before open, which reads the system to know what to wait for.
  onIphone()
  vi.spyOn(appleIap, 'pay').mockImplementation(
    async ({ username }) => ({ payment: { username }, transactionReceipt: 'r' }) as AppleTransaction,
  )
  const { start, orders, offers, balance } = await open(plain)
  expect(offers.specs.value?.map(({ id }) => id)).toEqual([1, 2, 3])
  await start()
  // The order differs from one paid by WeChat, which carries from 5 and channel 30.
  expect(orders()).toMatchObject([{ from: 6, channel: 60 }])
  await vi.waitFor(() => expect(balance.days).toBe(30))
})

test('a VIP on an iPhone is sent to the mini program, without an order', async () => {
  onIphone()
  const launch = vi.spyOn(wechat, 'launchMiniProgram').mockResolvedValue()
  const { start, orders } = await open(vip)
  await start()
  expect(launch.mock.lastCall?.[0].path).toBe('/pages/video/user/recharge/index')
  // The mini program takes over the purchase, so the app itself must leave no order behind.
  expect(orders()).toEqual([])
})

test('a visitor logs in first, and comes back to their own prices', async () => {
  const { recharge, offers } = await open(visitor)
  // Nothing has been tapped: opening the page is enough to lead a visitor to the login.
  await vi.waitUntil(() => pages().at(-1)?.route === 'pages/users/login/index')
  await ums.authService.login(member(vip))
  await back()
  // The offers stay the same object across the login; the price worked out for them changes to the
  // VIP's.
  await vi.waitFor(() => expect(recharge.priceOf(offers.selected!).toPay).toBe('54.40'))
  expect(recharge.isVip).toBe(true)
})
