/*
 * Buys through the Apple payment hook with a fake App Store and the test server's payments. `open`
 * plays Apple's list of unfinished transactions: `pay` adds to it and `finish` takes away.
 * `cached` reads the list that the hook keeps on the phone, and `isPaid` is set by the server's
 * charge. A test sets `next` or `failing` before it buys.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { appleIap, type AppleTransaction } from '@/platform/apple-iap'
import { phone, storage } from '@/shell'
import { notices } from '@/shell/notices'
import { payments } from '../../../server/trade/payments'
import { useStudio } from '../../../tests/studio'
import { useIapPayment } from './use-iap-payment'

/** What Apple holds open, and what its next payment looks like. */
let open: AppleTransaction[]
let next: Partial<AppleTransaction>
let isPaid: boolean
let order: { out_trade_no?: string; product_id: string }
let failing: boolean

const purchase = (some: Partial<AppleTransaction>): AppleTransaction => ({
  transactionIdentifier: 't1',
  transactionDate: '2030-01-31',
  transactionReceipt: 'receipt',
  transactionState: 'purchased',
  payment: {},
  ...some,
})

beforeEach(() => {
  const studio = useStudio()
  isPaid = failing = false
  // The callback runs when the server takes the payment, so `isPaid` doesn't depend on what the
  // hook returns.
  order = { ...studio.use(payments).charge(100, () => (isPaid = true)), product_id: 'vip-year' }
  open = []
  next = {}
  phone.os = 'ios'
  appleIap.use({
    ready: false,
    init: async () => void (appleIap.ready = true),
    checkProducts: async ([id]) => {
      if (id !== 'vip-year') throw new Error('unknown')
    },
    async pay({ username }) {
      if (failing) throw new Error('cancel')
      // `next` is spread last, so a `payment` in it replaces the one that carries the username.
      const transaction = purchase({ payment: { username }, ...next })
      open.push(transaction)
      return transaction
    },
    unfinished: async () => open,
    finish: async ({ transactionIdentifier: id }) =>
      void (open = open.filter((one) => one.transactionIdentifier !== id)),
  })
})

/**
 * A key that was never written reads as an empty list.
 */
const cached = () => storage.get<AppleTransaction[]>('lumora-appleiap-order') ?? []

/**
 * The default is evaluated at each call, so it is the order that `beforeEach` has just made.
 */
const buy = (product = order) => useIapPayment({ isInitCheck: true }).compareAppleProduct(product)

test.each([
  ['as sent', {}],
  ["without the user's name", { payment: {} }],
])('a purchase that comes back %s is confirmed', async (_, transaction) => {
  next = transaction
  expect(await buy()).toBe(true)
  // A complete purchase is paid at the server, finished at Apple, gone from the phone's list, and
  // no longer shown as loading.
  expect([isPaid, open, cached(), notices.loading]).toEqual([true, [], [], null])
})

test('an unknown product is told, and nothing is paid', async () => {
  expect(await buy({ ...order, product_id: 'none' })).toBe(false)
  expect([notices.toast?.text, isPaid, open]).toEqual(['该商品未录入', false, []])
})

test('whoever changes their mind hears nothing', async () => {
  failing = true
  expect(await buy()).toBe(false)
  expect([notices.toast, cached()]).toEqual([null, []])
})

test('what the server did not confirm is confirmed at the next start, by its own order', async () => {
  next = { transactionReceipt: '', payment: {} }
  expect(await buy()).toBe(false)
  // Without a receipt nothing is confirmed: Apple's transaction stays open and the phone remembers
  // it for another try.
  expect([isPaid, open.length, cached().length]).toEqual([false, 1, 1])

  // The receipt is there now, but no username: only the entry on the phone can tell which order
  // this belongs to.
  open = [purchase({})]
  useIapPayment({ isInitCheck: true })
  // The new hook confirms by itself in the background, so the result has to be waited for.
  await vi.waitFor(() => expect([isPaid, open, cached()]).toEqual([true, [], []]))
})

test('a purchase that belongs to no order, or was restored, is only finished', async () => {
  // The phone's list is empty here, so no order can be found for the purchased transaction.
  open = [purchase({}), purchase({ transactionIdentifier: 't2', transactionState: 'restored' })]
  open.push(purchase({ transactionIdentifier: 't3', transactionState: 'purchasing' }))
  await useIapPayment({ isInitCheck: true }).appleiapRestore()
  // One that is still "purchasing" must stay open, as it hasn't come to an end.
  expect(open.map((one) => one.transactionIdentifier)).toEqual(['t3'])
})

test('phones without an App Store, and cards for the studios, leave it alone', async () => {
  storage.set('course_mode', '1')
  useIapPayment({ isBuyCard: true })
  phone.os = 'android'
  useIapPayment()
  // Gives an `init` that was started by mistake a turn to run before `ready` is read.
  await Promise.resolve()
  expect(appleIap.ready).toBe(false)

  phone.os = 'ios'
  await appleIap.init()
  // The store is ready by now, yet for such a card the hook must still report that it isn't.
  expect(useIapPayment({ isBuyCard: true }).iap.ready).toBe(false)
})
