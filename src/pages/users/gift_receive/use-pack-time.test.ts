/*
 * Runs the pack's countdown under a fake clock, with the server's answer supplied by each test.
 * Covered are the figures shown, the way home once time is up, the pause while another page lies
 * on top, and the difference between no pack and no answer.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { memberApi, type GiftPackStatus } from '@/api/MemberApi'
import { ApiError } from '@/client/errors'
import { back, pages, push } from '@/shell'
import { inPage } from '../../../../tests/in-page'
import { usePackTime } from './use-pack-time'

beforeEach(() => void vi.useFakeTimers({ now: new Date(2030, 2, 6, 8, 0) }))
afterEach(() => void vi.useRealTimers())

/**
 * Moves clock and timers together and lets pending promises settle in between; with 0 it does just
 * the latter.
 */
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)
const route = () => pages().at(-1)?.route

async function open(status: () => Promise<GiftPackStatus>) {
  vi.spyOn(memberApi, 'getReceiveStatus').mockImplementation(status)
  const time = await inPage(usePackTime, 'pages/users/gift_receive/detail')
  // Lets the status arrive and the countdown start before a test looks at the figures.
  await pass(0)
  return { time, text: () => time.figures.map(({ value, unit }) => `${value}${unit}`).join('') }
}

test('counts in days to seconds', async () => {
  const { text } = await open(async () => ({ expire_time: '2030-03-07 10:03:04' }))
  // From 08:00:00 on the 6th to 10:03:04 on the 7th are 1 day, 2 hours, 3 minutes and 4 seconds.
  expect(text()).toBe('1天02时03分04秒')
  await pass(5)
  expect(text()).toBe('1天02时02分59秒')
})

test('a pack that runs out leads home three seconds later, but not out of a course', async () => {
  const { time } = await open(async () => ({ expire_time: '2030-03-06 08:00:10' }))
  await push('/pages/meditate/audio')
  // Far longer than the 10 seconds left, yet the hidden page neither counts nor leads away.
  await pass(60)
  expect(route()).toBe('pages/meditate/audio')
  await back()
  await pass(1)
  // Coming back asks again and finds the time up, so the three seconds begin only now and one of
  // them has gone.
  expect([time.isOver, time.leaving.left]).toEqual([true, 2])
  await pass(2)
  expect(route()).toBe('pages/index/index')
})

test('no pack has run out; no answer has not', async () => {
  expect((await open(async () => ({}))).time.isOver).toBe(true)
  // After a failure no countdown starts, so the figures stay dashes and nothing is called over.
  const { time, text } = await open(() => Promise.reject(new ApiError(0)))
  expect([time.isOver, text()]).toEqual([false, '--天--时--分--秒'])
})
