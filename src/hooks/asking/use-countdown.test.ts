import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { relaunch } from '@/shell'
import { inPage } from '../../../tests/in-page'
import { questions } from '../../../tests/questions'
import { useCountdown } from './use-countdown'
import { usePoll } from './use-poll'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())
const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000)

test('counts down by the clock and tells the end once', async () => {
  const onEnd = vi.fn()
  const countdown = await inPage(() => useCountdown(60, onEnd))
  countdown.start()
  await seconds(2)
  expect(countdown.left).toBe(58)
  vi.setSystemTime(Date.now() + 50_000) // the phone slept
  await seconds(1)
  expect(countdown.left).toBe(7)
  await seconds(20)
  expect(countdown.left).toBe(0)
  expect(onEnd).toHaveBeenCalledOnce()
})

test('started again it goes on as one, and it ends with its page', async () => {
  const onEnd = vi.fn()
  const countdown = await inPage(() => useCountdown(5, onEnd))
  countdown.start()
  await seconds(3)
  countdown.start(10)
  await seconds(4)
  expect(countdown.left).toBe(6)
  await relaunch('/pages/mine/index')
  await seconds(30)
  expect(onEnd).not.toHaveBeenCalled()
})

type Order = { status: number }
const until = (order: Order) => order.status !== 2

test.each([
  ['short', 7, [0, 2, 4, 6]],
  ['long', 60, Array.from({ length: 60 }, (_, second) => second)],
] as const)('a %s wait asks in time and gives up after %i s', async (plan, end, times) => {
  const start = Date.now()
  const asked: number[] = []
  const poll = await inPage(() =>
    usePoll(
      async () => {
        asked.push(Math.round((Date.now() - start) / 1000))
        return { status: 2 }
      },
      { plan, until },
    ),
  )
  expect(poll.left).toBe(end - 1)
  await seconds(end - 1)
  expect(poll).toMatchObject({ left: 0, waiting: true, settled: false })
  await seconds(5)
  expect(poll).toMatchObject({ answer: { status: 2 }, waiting: false, settled: false })
  expect(asked).toEqual(times)
})

test('the first final answer ends the wait for good, even one that comes late', async () => {
  const { ask, asked } = questions<Order>()
  const poll = await inPage(() => usePoll(ask, { plan: 'short', until }))
  await asked[0]!.fail()
  await seconds(10)
  expect(poll).toMatchObject({ waiting: false, settled: false })
  await asked[2]!.answer({ status: 20 })
  await asked[1]!.answer({ status: 2 })
  expect(poll).toMatchObject({ answer: { status: 20 }, waiting: false, settled: true })
})
