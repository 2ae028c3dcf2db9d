import { expect, test, vi } from 'vitest'
import { ApiError } from '@/client/errors'
import { questions } from '../../../tests/questions'
import { useBusy } from './use-busy'
import { useLatest } from './use-latest'

test('only the answer to the latest question counts', async () => {
  const { ask, asked } = questions<string, [string]>()
  const slots = useLatest(ask)
  const monday = slots.run('monday')
  const tuesday = slots.run('tuesday')
  await asked[1]!.answer('free on tuesday')
  await asked[0]!.answer('free on monday')
  expect(slots).toMatchObject({ value: 'free on tuesday', busy: false })
  expect(await Promise.all([monday, tuesday])).toEqual([undefined, 'free on tuesday'])
})

test('a failure keeps the last answer and says so until the next question', async () => {
  const { ask, asked } = questions<number>()
  const price = useLatest(ask)
  void price.run()
  await asked[0]!.answer(99)
  void price.run()
  await asked[1]!.fail()
  expect(price).toMatchObject({ value: 99, failed: true, busy: false })
  void price.run()
  expect(price).toMatchObject({ failed: false, busy: true })
})

test('another question dims the old answer, and takes it away when it fails', async () => {
  const { ask, asked } = questions<string, [string]>()
  const takings = useLatest(ask)
  void takings.run('one studio')
  await asked[0]!.answer('12,000')
  void takings.replace('another')
  expect(takings).toMatchObject({ value: '12,000', outdated: true })
  await asked[1]!.fail()
  expect(takings).toMatchObject({ value: undefined, answered: false, failed: true, outdated: false })
  void takings.retry()
  expect(asked[2]!.args).toEqual(['another'])
})

test('a tap that needs an answer waits for the one under way, asks again for a lost one, and hears of a failure', async () => {
  const { ask, asked } = questions<string>()
  const studio = useLatest(ask)
  void studio.run()
  const early = expect(studio.needed()).rejects.toThrow()
  void studio.run()
  await asked[0]!.answer('overtaken')
  await asked[1]!.fail()
  await early

  const next = studio.needed()
  await asked[2]!.answer('here')
  expect([await next, await studio.needed(), asked.length]).toEqual(['here', 'here', 3])
})

test('a second tap is ignored, and a failure frees the button', async () => {
  const { ask, asked } = questions<string>()
  const [busy, once] = useBusy()
  const first = once(ask)
  expect(await once(ask)).toBeUndefined()
  expect([busy.value, asked.length]).toEqual([true, 1])
  void asked[0]!.fail()
  await expect(first).rejects.toThrow()
  expect(busy.value).toBe(false)
})

test('after a lost answer the next tap looks first, and sends nothing when the look fails or shows it done', async () => {
  const [, once] = useBusy()
  const answers = [new ApiError(0), new ApiError(422), 'done']
  const sent: unknown[] = []
  const send = async () => {
    const answer = answers[sent.push('sent') - 1]
    if (answer instanceof ApiError) throw answer
    return answer
  }
  const isStillDue = vi.fn()
  const tap = () => once(send, isStillDue).catch(({ statusCode }: ApiError) => statusCode)

  expect(await tap()).toBe(0)
  isStillDue.mockRejectedValueOnce(new ApiError(401)).mockResolvedValueOnce(undefined).mockResolvedValue(true)
  expect([await tap(), await tap(), sent.length]).toEqual([401, undefined, 1])
  expect([await tap(), await tap(), isStillDue.mock.calls.length]).toEqual([422, 'done', 3])
})
