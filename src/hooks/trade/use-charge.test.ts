/*
 * Checks when a repeated tap asks the member before it sends another order. A case makes a first
 * try, then `isAsked` opens the page anew and taps again, so only the stored doubt links the two
 * visits. `sent` counts the requests that went out, which tells a question from a silent repeat.
 * The later tests cover the answers to the question, what ends a doubt, and the blocked way back.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ApiError, HttpError, unavailable } from '@/client/errors'
import { pages, phone, pressBack } from '@/shell'
import { notices } from '@/shell/notices'
import { enterAs } from '@/ums/demo'
import { inPage } from '../../../tests/in-page'
import { useStudio } from '../../../tests/studio'
import { doubts } from './doubts'
import { paymentOutcome, useCharge } from './use-charge'

/** How often an order has gone out. */
let sent: number

beforeEach(async () => {
  useStudio()
  await enterAs('plain')
  sent = 0
})
// One case sets the clock an hour ahead; without this the later tests would run at that time.
afterEach(() => void vi.useRealTimers())

const route = 'pages/users/vip/index'
const where = { title: '我的课程卡', address: '/pages/users/course_card/list/index' }

type Charge = Awaited<ReturnType<typeof open>>
type PaymentEnd = Parameters<Charge['paymentEnds']>[0]

/**
 * The wish is the same at each opening, which is how a later visit finds the doubt of an earlier
 * one.
 */
const open = (kind?: 'card') => inPage(() => useCharge({ wish: () => 'card 7', where, kind }), route)

/**
 * Counted before it throws: a request whose answer is lost has gone out all the same.
 */
const order = async (error?: unknown) => {
  sent++
  if (error) throw error
}
/**
 * A refusal rejects, an unknown outcome doesn't. Both are let pass here, as the cases judge only
 * the next tap.
 */
const fails = (error: unknown) => (charge: Charge) =>
  charge.send({ order: () => order(error) }).catch(() => undefined)
const failsOffline =
  ({ isBack = false } = {}) =>
  async (charge: Charge) => {
    phone.network = 'none'
    const tap = fails(new ApiError(0))(charge)
    // The tap isn't awaited yet, so the network returns while the order is under way. `place`
    // looks before sending and again at the error; only "none" both times means that nothing has
    // left.
    if (isBack) phone.network = 'wifi'
    await tap
    phone.network = 'wifi'
  }
/**
 * Without an outcome the payment begins and never ends, as when the app is closed in the middle of
 * it.
 */
const pays = (outcome?: PaymentEnd) => (charge: Charge) =>
  charge.send({
    order,
    takesAtOnce: false,
    onAnswer() {
      // With `takesAtOnce` false, the doubt is raised here and nowhere else. The number 2 is the
      // one that `doubts.settle` has to name.
      charge.paymentBegins(2)
      if (outcome) charge.paymentEnds(outcome)
    },
  })

/** Taps again, on a later visit: whether the member is asked first. */
async function isAsked(kind?: 'card') {
  const before = sent
  // Not awaited, since with a question open it would wait for an answer that nobody gives.
  void (await open(kind)).send({ order })
  await vi.waitUntil(() => notices.dialogs.length || sent > before)
  return sent === before
}

// The two rows that WeChat reports as paid differ only in the kind. Without one, "paid" ends the
// doubt; with "card" it stays until a result page settles it.
test.each<[string, (charge: Charge) => unknown, boolean, 'card'?]>([
  ['was answered', (charge) => charge.send({ order }), false],
  ['got no answer', fails(new TypeError('Failed to fetch')), true],
  ['was answered by a gateway', fails(new ApiError(504)), true],
  ['was refused', fails(new ApiError(400)), false],
  ['never left, for want of a network', failsOffline(), false],
  ['may have left, since the network came back meanwhile', failsOffline({ isBack: true }), true],
  ['never left, for want of a valid token', fails(unavailable(new HttpError(0, 'token'))), false],
  [
    'was under way when the app was closed',
    (charge) => void charge.send({ order: () => new Promise(() => {}) }),
    true,
  ],
  [
    'takes nothing by itself, and got no answer',
    (charge) => charge.send({ order: () => order(new ApiError(0)), takesAtOnce: false }).catch(() => {}),
    false,
  ],
  ['was being paid when the app was closed', pays(), true],
  ['was paid, as the studio confirms', pays('confirmed'), false, 'card'],
  ['was paid, as WeChat says', pays('paid'), false],
  ['was paid, and a result page has yet to hear of it', pays('paid'), true, 'card'],
  ['was not paid, as the member says', pays('cancelled'), false],
  ['was not paid, for want of WeChat', pays(paymentOutcome({ code: 'unavailable' })), false],
  ['failed to be paid, says WeChat', pays('unknown'), true],
  ['was paid to Apple, which the studio does not confirm', pays('unconfirmed'), true],
])('an order that %s: the next tap asks first: %s', async (_, firstTry, asks, kind) => {
  await firstTry(await open(kind))
  expect(await isAsked(kind)).toBe(asks)
})

test('the question leads to the list, sends all the same, or does neither', async () => {
  const charge = await open()
  const tapAnd = async (answer: () => unknown) => {
    const tap = charge.send({ order: () => order(new ApiError(504)) })
    if (await vi.waitUntil(() => notices.dialogs[0])) await answer()
    await tap
  }
  await charge.send({ order: () => order(new ApiError(504)) })
  expect(notices.toast?.text).toContain(where.title)

  // Going back answers neither true nor false. `mayRepeat` lets an order through only for an
  // explicit false, so `sent` stays at 1.
  await tapAnd(() => pressBack())
  expect([sent, pages().at(-1)?.route]).toEqual([1, route])
  await tapAnd(() => notices.dialogs[0]!.answer(true))
  expect([sent, `/${pages().at(-1)?.route}`]).toEqual([1, where.address])
  // False is the button that submits all the same, and the only answer that raises `sent`, from 1
  // to 2.
  await tapAnd(() => notices.dialogs[0]!.answer(false))
  expect(sent).toBe(2)
})

test.each([
  ['is refused', fails(new ApiError(400))],
  ['is not paid', pays('cancelled')],
])('a second order that %s leaves the doubt about the first', async (_, secondTry) => {
  const charge = await open()
  await fails(new ApiError(504))(charge)
  // Held at the question until the next line answers it. The first doubt is then kept as
  // `earlier`, and put back when this order takes nothing.
  const second = secondTry(charge)
  ;(await vi.waitUntil(() => notices.dialogs[0])).answer(false)
  await second
  expect(await isAsked()).toBe(true)
})

// Each row starts from a paid card with its doubt still open. A doubt lasts 60 minutes, so 61 are
// past it. Settling needs the kind and the number: "booking" with the same 2 changes nothing.
test.each<[string, () => unknown, boolean]>([
  ['an hour later', () => vi.setSystemTime(Date.now() + 61 * 60_000), false],
  ['of another member', () => enterAs('vip'), false],
  ['after its result was seen', () => doubts.settle('card', '2'), false],
  // The studio may have given its number to an order of another kind, too.
  ['after the result of another order', () => doubts.settle('booking', '2'), true],
])('a tap %s', async (_, meanwhile, asks) => {
  await pays('paid')(await open('card'))
  await meanwhile()
  expect(await isAsked('card')).toBe(asks)
})

test('nobody goes back while an order is under way, and everybody sees that it is', async () => {
  const charge = await open()
  let finish = () => {}
  const tap = charge.send({ order: () => new Promise<void>((resolve) => (finish = resolve)) })
  // The mask appears after `isSending` is set, so from here on the back press is sure to meet the
  // block.
  await vi.waitUntil(() => notices.loading?.mask)
  await pressBack()
  expect(pages()[0]?.route).toBe(route)
  finish()
  await tap
  await pressBack()
  // Once the order has ended, the same press leaves the page, and the loading notice is gone.
  expect([notices.loading, pages()[0]?.route]).toEqual([null, 'pages/index/index'])
})
