import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { payment, type AppOrderData } from '@/platform/payment'
import { back, handOver, pages } from '@/shell'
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
])('paid: %s, the return opens the result once', async (pays, text) => {
  payingMember(pays)
  const steps: string[] = []
  const { requestWechatPayment } = await inPage(() =>
    useAppPayment({ onReturn: () => steps.push('returned') }),
  )
  steps.push(`paid ${await requestWechatPayment(order)}`)
  await later()
  expect(steps).toEqual([`paid ${pays}`, 'returned'])
  expect(notices.toast?.text).toBe(text)
  await handOver(async () => {})
  await later()
  expect(steps).toHaveLength(2)
})

test('who comes back from a WeChat that never answers goes on all the same', async () => {
  vi.spyOn(payment, 'wechat').mockImplementation(() => handOver(() => new Promise(() => {})))
  const onReturn = vi.fn()
  const charge = { paymentBegins: vi.fn(), paymentEnds: vi.fn() }
  const { requestWechatPayment } = await inPage(() => useAppPayment({ charge, onReturn }))
  const isPaid = requestWechatPayment(order)
  await later()
  followForeground(true)
  await vi.advanceTimersByTimeAsync(5000)
  expect(await isPaid).toBe(false)
  expect([onReturn.mock.calls.length, charge.paymentEnds.mock.calls]).toEqual([1, [['unknown']]])
})

test('a reaction of the page stands for the toast and the return', async () => {
  payingMember(false)
  const onReturn = vi.fn()
  const onFail = vi.fn()
  const { requestWechatPayment } = await inPage(() => useAppPayment({ onReturn, onFail }))
  await requestWechatPayment(order)
  await later()
  expect([onFail, onReturn].map((reaction) => reaction.mock.calls.length)).toEqual([1, 0])
  expect(notices.toast).toBeNull()
})

test.each([
  [{ success: true, actual_price: '148.00', trade_info: { out_trade_no: 't' } }, false],
  [{ success: true }, false],
  [{ price: '148.00', actual_price: '0.00' }, true],
  [{ actual_total: 0 }, true],
])('a card ordered with the answer %j costs nothing: %s', (order, isFree) => {
  expect(costsNothing({ id: 1, ...order })).toBe(isFree)
})

test('which orders are settled already', () => {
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

test('the login page opens for visitors, and once for a page that asks by itself', async () => {
  await inPage(() => {})
  const routes = () => pages().map((page) => page.route)
  expect(needLogin({ once: true })).toBe(false)
  await later()
  expect(routes().at(-1)).toBe('pages/users/login/index')
  await back()
  expect(needLogin({ once: true })).toBe(false)
  await later()
  expect(routes()).toHaveLength(1)
  useAppStore().changeLoginStatus(true)
  expect(needLogin()).toBe(true)
  useAppStore().changeLoginStatus(false)
})
