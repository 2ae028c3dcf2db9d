import { beforeEach, expect, test, vi } from 'vitest'
import { ApiError } from '@/client/errors'
import { notices } from '@/shell/notices'
import { enterAs } from '@/ums/demo'
import { inPage } from '../../../tests/in-page'
import { useStudio } from '../../../tests/studio'
import { useCharge, type ChargeOptions } from './use-charge'

/** The member's list on the server, with an old entry. */
let entries: number[]

beforeEach(async () => {
  useStudio()
  await enterAs('plain')
  entries = [1]
})

const lookups = {
  before: () => entries.length,
  find: async (before: number) => entries[before],
}

async function open(options: Partial<ChargeOptions<number, number>> = {}) {
  const onFound = vi.fn()
  const charge = await inPage(() => useCharge({ wish: () => 'cash', where: '提现记录', onFound, ...options }))
  const tap = ({ arrives = true, status = 200 } = {}) =>
    charge.send({
      async order() {
        if (arrives) entries.push(entries.length + 1)
        if (status !== 200) throw new ApiError(status)
      },
    })
  return { charge, tap, onFound }
}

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

test('an order that never arrived is sent again without a question', async () => {
  const { tap, onFound } = await open(lookups)
  await tap({ arrives: false, status: 0 })
  await tap()
  expect([entries, onFound.mock.calls]).toEqual([[1, 2], []])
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
  await tap({ status: 0 })
  await enterAs('vip')
  await tap()
  expect(entries).toEqual([1, 2, 3, 4])
})
