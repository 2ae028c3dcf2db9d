import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Id } from '@/api/types'
import { ApiError, HttpError, unavailable } from '@/client/errors'
import { pages, pressBack } from '@/shell'
import { notices } from '@/shell/notices'
import { enterAs } from '@/ums/demo'
import { inPage } from '../../../tests/in-page'
import { useStudio } from '../../../tests/studio'
import { doubts, ownWish } from './doubts'
import { paymentOutcome, useCharge, type ChargeOptions } from './use-charge'

/** The member's list on the server, with an old entry. */
let entries: number[]

beforeEach(async () => {
  useStudio()
  await enterAs('plain')
  entries = [1]
})

afterEach(() => void vi.useRealTimers())

const route = 'pages/users/vip/index'

const lookups = {
  before: () => entries.length,
  find: async (before: number) => entries[before],
}

async function open(options: Partial<ChargeOptions<number, number>> = {}) {
  const onFound = vi.fn()
  const charge = await inPage(
    () => useCharge({ wish: () => 'cash', where: '提现记录', onFound, ...options }),
    route,
  )
  const tap = ({ arrives = true, status = 200 } = {}) =>
    charge.send({
      async order() {
        if (arrives) entries.push(entries.length + 1)
        if (status !== 200) throw new ApiError(status)
      },
    })
  return { charge, tap, onFound }
}

const passes = (minutes: number) => void vi.setSystemTime(Date.now() + minutes * 60_000)

const answerDialog = async (yes: boolean) => (await vi.waitUntil(() => notices.dialogs[0])).answer(yes)

test.each([0, 504])(
  'an order that arrived but answered %i is found, on a later visit too',
  async (status) => {
    await (await open(lookups)).tap({ status })
    expect(notices.toast?.text).toContain('提现记录')
    const { tap, onFound } = await open(lookups)
    await tap()
    expect([entries, onFound.mock.calls]).toEqual([[1, 2], [[2]]])
  },
)

test('what a look does not find may still be under way: for some minutes only the member may order again', async () => {
  const { tap, onFound } = await open(lookups)
  await tap({ arrives: false, status: 504 })
  passes(9)
  await Promise.all([tap(), answerDialog(false)])
  expect(entries).toEqual([1])

  // The slow server has finished the first order.
  entries.push(2)
  passes(49)
  await tap()
  expect([entries, onFound.mock.calls]).toEqual([[1, 2], [[2]]])
})

test('an order that never arrived is sent again without a question when the server has had its time', async () => {
  const { tap } = await open(lookups)
  await tap({ arrives: false, status: 0 })
  passes(11)
  await tap()
  expect([entries, notices.dialogs]).toEqual([[1, 2], []])
})

test('an order that was refused leaves the doubt before it', async () => {
  const { tap } = await open(lookups)
  await tap({ arrives: false, status: 504 })
  const refused = tap({ arrives: false, status: 400 })
  await answerDialog(true)
  await expect(refused).rejects.toThrow()
  await Promise.all([tap(), answerDialog(false)])
  expect(entries).toEqual([1])
})

test('nobody goes back while an order is under way, and everybody sees that it is', async () => {
  const { charge } = await open()
  let finish = () => {}
  const sent = charge.send({ order: () => new Promise<void>((resolve) => (finish = resolve)) })
  await vi.waitUntil(() => notices.loading?.mask)
  await pressBack()
  expect(pages()[0]?.route).toBe(route)
  finish()
  await sent
  await pressBack()
  expect([notices.loading, pages()[0]?.route]).toEqual([null, 'pages/index/index'])
})

test('nothing goes out while the list is out of reach', async () => {
  const { tap } = await open({ find: () => Promise.reject(new ApiError(0)) })
  await tap({ status: 0 })
  await tap()
  expect(entries).toEqual([1, 2])
})

test("without a list only the member's word sends again", async () => {
  const { tap } = await open()
  await tap({ status: 502 })
  await Promise.all([tap(), answerDialog(false)])
  expect(entries).toEqual([1, 2])
  await Promise.all([tap(), answerDialog(true)])
  expect(entries).toEqual([1, 2, 3])
})

test('a refusal and a cancelled payment leave no doubt, nor does the doubt of another member', async () => {
  const { charge, tap } = await open()
  await expect(tap({ arrives: false, status: 400 })).rejects.toThrow()
  await tap()
  charge.paymentBegins(2)
  charge.paymentEnds('cancelled')
  const order = async () => {
    await enterAs('vip')
    throw new ApiError(0)
  }
  await charge.send({ order })
  await (await open()).tap()
  expect(entries).toEqual([1, 2, 3])
})

test('an order that never left, for want of a valid token, leaves no doubt', async () => {
  const { charge, tap } = await open()
  const order = () => Promise.reject(unavailable(new HttpError(0, 'token')))
  await expect(charge.send({ order })).rejects.toThrow('此功能暂时不可用')
  await tap()
  expect([entries, notices.dialogs]).toEqual([[1, 2], []])
})

test('what the member had sent all the same leaves the order before it open', async () => {
  const { tap, onFound } = await open(lookups)
  await tap({ arrives: false, status: 504 })
  const again = tap({ arrives: false, status: 504 })
  // The first arrives while the member makes up their mind.
  await vi.waitUntil(() => notices.dialogs[0])
  entries.push(2)
  await Promise.all([again, answerDialog(true)])
  await tap()
  expect([entries, onFound.mock.calls]).toEqual([[1, 2], [[2]]])
})

test('an earlier order that was cancelled says nothing of the latest one', async () => {
  const isCancelled = vi.fn(() => false)
  const findPaid = async (id: Id) => (id === 1 && isCancelled() ? null : false)
  const { charge } = await open({ findPaid })
  const order = vi.fn(async () => {})
  const pay = async () => {
    const onAnswer = () => charge.paymentBegins(order.mock.calls.length)
    await charge.send({ order, takesAtOnce: false, onAnswer })
    charge.paymentEnds('unknown')
  }
  await pay()
  await Promise.all([pay(), answerDialog(true)])
  isCancelled.mockReturnValue(true)
  await Promise.all([pay(), answerDialog(false)])
  expect(order).toHaveBeenCalledTimes(2)
})

test.each([
  [
    'an order',
    { kind: 'card' as const, findPaid: async (id: Id) => entries.includes(Number(id)) && Number(id) },
  ],
  ['a list', lookups],
])('WeChat has the money before the studio knows: %s is looked at first', async (_, look) => {
  const { charge, onFound } = await open(look)
  const order = vi.fn(async () => {})
  const pay = () => charge.send({ order, takesAtOnce: false, onAnswer: () => charge.paymentBegins(2) })
  await pay()
  charge.paymentEnds('paid')
  await Promise.all([pay(), answerDialog(false)])
  entries.push(2)
  await pay()
  expect([order.mock.calls.length, onFound.mock.calls]).toEqual([1, [[2]]])

  // Who has read that it went through, on its result page or in the list, may want another.
  await pay()
  charge.paymentEnds('paid')
  entries.push(3)
  if ('findPaid' in look) {
    // The studio may have given its number to an order of another kind, too.
    doubts.settle('booking', '2')
    expect(doubts.about(ownWish('cash'))).toBeDefined()
    doubts.settle('card', '2')
  }
  await pay()
  expect(order).toHaveBeenCalledTimes(3)
})

test('a second purchase on the member’s word, once paid, does not pass for the first', async () => {
  const { charge, onFound } = await open(lookups)
  const order = vi.fn(async () => {})
  const pay = () => charge.send({ order, takesAtOnce: false, onAnswer: () => charge.paymentBegins(2) })
  await pay()
  charge.paymentEnds('unknown')
  await Promise.all([pay(), answerDialog(true)])
  charge.paymentEnds('paid')
  entries.push(2)
  await pay()
  expect([order.mock.calls.length, onFound.mock.calls]).toEqual([3, []])
})

test.each(['cancelled', paymentOutcome({ code: 'unavailable' })] as const)(
  'a payment that took nothing (%s) needs no question, though nobody can look',
  async (outcome) => {
    const { charge, tap } = await open({ findPaid: () => Promise.reject(new ApiError(500)) })
    charge.paymentBegins(2)
    charge.paymentEnds(outcome)
    await tap()
    expect([entries, notices.dialogs]).toEqual([[1, 2], []])
  },
)
