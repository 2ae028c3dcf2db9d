/*
 * Plays whole purchases against the studio, from the opened page to the list of bought courses:
 * free offers, coupons, welfare cards, Apple, lost confirmations and logins. Checkout and purchase
 * live in one page, as in the app, while the payment platforms are replaced where a test has to
 * steer them. What counts in the end is the route, the number of payments and the orders the
 * server knows.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { shortVideoMemberApi } from '@/api/ShortVideoMemberApi'
import { appleIap } from '@/platform/apple-iap'
import { payment } from '@/platform/payment'
import { ServiceError } from '@/platform/service'
import { back, handOver, pages, phone } from '@/shell'
import { notices } from '@/shell/notices'
import { memberRequest } from '@/ums'
import { enterAs } from '@/ums/demo'
import { inPage } from '../../../../tests/in-page'
import { refusal, useLine } from '../../../../tests/line'
import { payingMember, tapInDoubt } from '../../../../tests/paying'
import { useStudio } from '../../../../tests/studio'
import { useCheckout } from './use-checkout'
import { usePurchase } from './use-purchase'

/**
 * `usePurchase` works on the very checkout it is given, so a choice made through `checkout` is
 * what `purchase` orders.
 */
const openPage = (query: string) =>
  inPage(() => {
    const checkout = useCheckout()
    return { checkout, purchase: usePurchase(checkout) }
  }, `pages/shortvideo/buy/index?${query}`)

/**
 * Clears the way to the pay button: a login, so that the course loads; a wait for `state`, without
 * which `getWeCard` does nothing; and the agreement, without which `payNow` stops at a toast.
 */
async function open(query = 'id=102') {
  useStudio()
  await enterAs('plain')
  const page = await openPage(query)
  await vi.waitFor(() => expect(page.checkout.state).toBeDefined())
  page.purchase.isAgreed = true
  return page
}

const route = () => pages().at(-1)?.route
const bought = async () => (await shortVideoMemberApi.getOrderList({})).data.map(({ id }) => id)

test('a free offer shows neither coupons nor cards, and opens its result without a payment', async () => {
  const { checkout, purchase } = await open('id=104&discount_single_id=5')
  // The offer empties the card list, and its price of 0 makes `isFree` withhold the coupons.
  expect(checkout).toMatchObject({ coupons: { list: [] }, card: undefined })
  await purchase.getWeCard()
  expect(route()).toBe('pages/shortvideo/buy/detail/index')
  expect(await bought()).toEqual([104])
})

test('a coupon takes its share of an offer, too', async () => {
  const { checkout, purchase } = await open('id=102&discount_single_id=1')
  const paid = payingMember()
  await vi.waitFor(() => expect(checkout.coupons.list).toHaveLength(2))
  // Once there is an offer, `amountDue` gives its price and leaves the coupon out. The reduced
  // amount therefore has to come with the order.
  checkout.coupons.chosenId = checkout.coupons.list.find(({ type }) => type === 5)!.member_coupon_id
  await purchase.getWeCard()
  expect(paid).toEqual([42.42])
})

test('whatever pays comes with the course when its first opening has failed, and nobody hears of welfare cards', async () => {
  const line = useLine()
  await enterAs('plain')
  // Here every request fails, so the course and what pays for it are all missing until the retry.
  line.trouble = () => new TypeError('Failed to fetch')
  const { checkout } = await openPage('id=102')
  await vi.waitUntil(() => checkout.course.failed)
  // Now the card requests alone are refused. The dialogs are emptied as well, so that those of the
  // first failure don't count below.
  line.trouble = ({ path }) => (path.includes('shortvideo/member/card') ? refusal(500) : undefined)
  notices.dialogs = []
  await checkout.course.retry()
  await vi.waitUntil(() => checkout.coupons.list.length)
  // Waits until the cards have been asked for; before that, a missing card would prove nothing.
  await vi.waitUntil(() => line.calls.at(-1)?.path.includes('shortvideo/member/card'))
  expect([checkout.card, notices.dialogs]).toEqual([undefined, []])
  line.trouble = () => {}
  await checkout.course.retry()
  await vi.waitUntil(() => checkout.card)
})

test('taps during a payment, and after one whose confirmation was lost, buy the course once', async () => {
  const { purchase } = await open()
  // The payment taps the button again while the charge is busy, has the order paid on the server,
  // and then fails as if the confirmation had got lost.
  const wechat = vi.spyOn(payment, 'wechat').mockImplementation((order) =>
    handOver(async () => {
      await purchase.getWeCard()
      await memberRequest.post('demo/pay', order)
      throw new ServiceError('fail', '支付失败')
    }),
  )
  await purchase.getWeCard()
  await back()
  // The phone's back leads here from the result.
  await tapInDoubt(purchase.getWeCard)
  expect(wechat).toHaveBeenCalledOnce()
  expect(await bought()).toEqual([102])
})

test('a welfare card drops the coupon, and a wrong code leaves its question open', async () => {
  const { checkout, purchase } = await open()
  await vi.waitFor(() => expect(checkout.card).toBeDefined())
  checkout.coupons.chosenId = checkout.coupons.list[0]!.member_coupon_id
  checkout.setWelfare(true)
  // `setWelfare` has cleared the coupon chosen two lines above.
  expect(checkout.state?.coupon).toBeUndefined()

  const wechat = vi.spyOn(payment, 'wechat').mockImplementation(() => handOver(async () => {}))
  // For this card the button just opens the question for the code; the order goes out with
  // `payNow`.
  await purchase.getWeCard()
  await purchase.code.ask()
  // A refused code rejects the order before `payFor` can close the question. The accepted one
  // closes it and goes on to WeChat, hence a single payment.
  for (const [typed, isAsking] of [
    ['000000', true],
    ['123456', false],
  ] as const) {
    purchase.code.typed = typed
    await purchase.payNow().catch(() => {})
    expect(purchase.isAskingCode).toBe(isAsking)
  }
  expect(wechat).toHaveBeenCalledOnce()
})

test('on an iPhone Apple is paid, once and without a coupon, and the page stays', async () => {
  phone.os = 'ios'
  // `phone` is shared by the tests, so its system is put back even when this one fails.
  onTestFinished(() => void (phone.os = 'android'))
  vi.spyOn(appleIap, 'pay').mockImplementation(async ({ username }) => ({
    transactionIdentifier: '1',
    transactionDate: '',
    transactionReceipt: 'receipt',
    transactionState: 'purchased',
    payment: { username },
  }))
  const { checkout, purchase } = await open()
  await purchase.getWeCard()
  expect(checkout.coupons.list).toEqual([])
  expect([route(), notices.toast?.text]).toEqual(['pages/shortvideo/buy/index', '购卡成功'])
  // The second tap finds the paid order and leads to its result instead of ordering again.
  await purchase.getWeCard()
  expect(appleIap.pay).toHaveBeenCalledOnce()
  expect(await bought()).toEqual([102])
})

test('a visitor logs in first, and then has their coupons', async () => {
  useStudio()
  const { checkout } = await openPage('id=102')
  // Without a login the course isn't loaded, and neither are the coupons that come with it. Both
  // follow once the login has happened.
  await vi.waitFor(() => expect(route()).toBe('pages/users/login/index'))
  await enterAs('vip')
  await back()
  await vi.waitFor(() => expect(checkout.coupons.list).toHaveLength(2))
})
