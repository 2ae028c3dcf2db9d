/*
 * Checks the WeChat payment hook against a mocked `payment.wechat`, then the helpers that read an
 * order's answer, and at last the way to the login page. `inPage` mounts the hook in a page, so
 * that leaving and coming back reach its `onShow`. Fake timers are on in each test: a page change
 * shows only after `later` has let time pass.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { payment, type AppOrderData } from '@/platform/payment'
import { back, handOver, onShow, pages, phone } from '@/shell'
import { followForeground } from '@/shell/life'
import { notices } from '@/shell/notices'
import { useAppStore } from '@/store'
import { inPage } from '../../../tests/in-page'
import { needLogin } from '../account/need-login'
import { costsNothing, isSettledWithoutPayment, toAppOrderData, useAppPayment } from './use-app-payment'

const order = { prepayid: 'p1' } as AppOrderData
const later = () => vi.advanceTimersByTimeAsync(500)

/** The member goes to the payment app and comes back, having paid or not. */
function payingMember(pays: boolean) {
  // A payment that fails inside `handOver` still counts as a departure: both rows of the first
  // test expect `back true`.
  vi.spyOn(payment, 'wechat').mockImplementation(() =>
    handOver(async () => {
      if (!pays) throw new Error('cancel')
    }),
  )
}

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test.each([
  [true, undefined],
  [false, '支付失败'],
])('paid: %s, the outcome comes first, and then the return', async (pays, text) => {
  payingMember(pays)
  const steps: string[] = []
  const { requestWechatPayment, hasReturned } = await inPage(() => {
    onShow(() => steps.push('shown'))
    return useAppPayment()
  })
  // Drops what the page's first show has noted, so that only the return is compared.
  steps.length = 0
  steps.push(`paid ${await requestWechatPayment(order)}`)
  // Asked before time moves on: the next show clears `isAppPayment`, and a later call would get
  // false.
  void hasReturned().then((isBack) => steps.push(`back ${isBack}`))
  await later()
  expect(steps).toEqual([`paid ${pays}`, 'shown', 'back true'])
  expect(notices.toast?.text).toBe(text)
})

test('who comes back from a WeChat that never answers goes on all the same', async () => {
  // The inner promise never settles, so the answer can't come from WeChat itself.
  vi.spyOn(payment, 'wechat').mockImplementation(() => handOver(() => new Promise(() => {})))
  const charge = { paymentBegins: vi.fn(), paymentEnds: vi.fn() }
  const { requestWechatPayment, hasReturned } = await inPage(() => useAppPayment({ charge }))
  const isPaid = requestWechatPayment(order)
  const isBack = isPaid.then(hasReturned)
  await later()
  // Only the return to the foreground tells that the member is back; within the next five seconds
  // the payment is given up.
  followForeground(true)
  await vi.advanceTimersByTimeAsync(5000)
  expect([await isPaid, await isBack]).toEqual([false, true])
  // Giving up is neither a cancel nor a payment that never began, so the outcome is "unknown" and
  // the doubt about the order stays.
  expect(charge.paymentEnds.mock.calls).toEqual([['unknown']])
})

test('without WeChat nobody leaves, and no return is waited for', async () => {
  phone.wechatInstalled = false
  // The phone is shared by the tests, so it is put back even when an expectation fails.
  onTestFinished(() => void (phone.wechatInstalled = true))
  const { requestWechatPayment, hasReturned } = await inPage(() => useAppPayment())
  // `neverBegan` resets `isAppPayment`. Otherwise `hasReturned` would wait for a show that doesn't
  // come.
  expect([await requestWechatPayment(order), await hasReturned()]).toEqual([false, false])
  expect(notices.toast?.text).toBe('支付失败')
})

test('a page may say in its own words that nothing was paid', async () => {
  payingMember(false)
  const tellFailure = vi.fn()
  const { requestWechatPayment } = await inPage(() => useAppPayment({ tellFailure }))
  await requestWechatPayment(order)
  expect([tellFailure.mock.calls.length, notices.toast]).toEqual([1, null])
})

// Success alone proves nothing, as the first two rows show. One sum of 0 is enough, even beside a
// price of 148.00.
test.each([
  [{ success: true, actual_price: '148.00', trade_info: { out_trade_no: 't' } }, false],
  [{ success: true }, false],
  [{ price: '148.00', actual_price: '0.00' }, true],
  [{ actual_total: 0 }, true],
])('a card ordered with the answer %j costs nothing: %s', (order, isFree) => {
  expect(costsNothing({ id: 1, ...order })).toBe(isFree)
})

test('which orders are settled already', () => {
  // The variants each spoil one condition. `prepay_data` counts by its presence: even an empty
  // object means that a payment is due.
  const settled = { id: 1, success: true, trade_info: {} }
  expect(isSettledWithoutPayment(settled)).toBe(true)
  expect(isSettledWithoutPayment({ ...settled, trade_info: { app_order_data: order } })).toBe(false)
  expect(isSettledWithoutPayment({ ...settled, trade_info: { prepay_data: {} } })).toBe(false)
  expect(isSettledWithoutPayment({ ...settled, success: false })).toBe(false)
})

test("an activity's payment data pays like any other", () => {
  const camel = {
    appId: 'a',
    nonceStr: 'n',
    packageValue: 'p',
    partnerId: 'm',
    prepayId: 'i',
    timeStamp: 't',
  }
  expect(toAppOrderData({ ...camel, sign: 's' })).toEqual({
    appid: 'a',
    noncestr: 'n',
    package: 'p',
    partnerid: 'm',
    prepayid: 'i',
    timestamp: 't',
    sign: 's',
  })
})

test('the login page opens for visitors, never above itself, and once for a page that asks by itself', async () => {
  await inPage(() => {})
  const routes = () => pages().map((page) => page.route)
  expect(needLogin({ once: true })).toBe(false)
  await later()
  expect(routes().at(-1)).toBe('pages/users/login/index')
  // This call is made on the login page itself: the answer is still false, but no second login
  // page may open.
  expect(needLogin()).toBe(false)
  await back()
  expect(needLogin({ once: true })).toBe(false)
  await later()
  // A single page proves two things: nothing was stacked on the login page before `back`, and
  // `once` didn't open it a second time.
  expect(routes()).toHaveLength(1)
  useAppStore().changeLoginStatus(true)
  expect(needLogin()).toBe(true)
  // Leaves a visitor behind, as the test found it.
  useAppStore().changeLoginStatus(false)
})
