/*
 * Runs useRenewal and the rules around it against the test studio, from the card's detail to the
 * charge and the result page. The tests hold it to one promise above all: a period is ordered
 * once, whether it was paid, cost nothing, or ended in doubt. The tables at the end pin down when
 * a renewal is due and what each payment status is called.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { courseCardApi } from '@/api/CourseCardApi'
import { back } from '@/shell'
import { setPageFiles } from '@/shell/navigation/page-loading'
import { enterAs } from '@/ums/demo'
import { inPage } from '../../../../../tests/in-page'
import { arrival, payingMember, tapInDoubt } from '../../../../../tests/paying'
import { useStudio } from '../../../../../tests/studio'
import { renewalTitle } from './renewal-result'
import { isRenewalDue } from './use-held-card'
import { useRenewal } from './use-renewal'

const resultPage = 'pages/users/course_card/detail/result'
let id: number

beforeEach(async () => {
  // Only Date is faked, so waitUntil and the promises under test still run on real timers. The
  // fixed day matters, as the reminders and the contract's new end date depend on it.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2030, 2, 6, 8, 40) })
  useStudio({ tokenLifetime: 1e7 })
  await enterAs('plain')
  id = (await courseCardApi.getCardList(true)).find(({ name }) => name === '团课四十八次卡')!.id
})
afterEach(() => void vi.useRealTimers())

const card = () => courseCardApi.getMemberCardDetail({ id, org_id: 1 })

/**
 * Builds the renewal from a freshly read card and waits until it has a price and welfare cards to
 * offer. Without that wait pay would return at once, because isReady is still false.
 */
async function open() {
  const { renewal_info, course_card_spec_id, hall_id } = await card()
  const setUp = () => useRenewal(renewal_info!, { course_card_spec_id, hall_id, org_id: 1 })
  const renewal = await inPage(setUp, 'pages/users/course_card/detail/paydetail')
  await vi.waitUntil(() => renewal.isReady && renewal.takesWelfare)
  return renewal
}

test('welfare cards pay in the order of their ticks, and the way back leads to no second payment', async () => {
  const paid = payingMember()
  const renewal = await open()
  // The later card is ticked first on purpose: 702 gives 18.00 and 701 then 126.00, so of 480 yuan
  // 336 are left to pay.
  renewal.welfare.choose([702, 701])
  const price = await vi.waitUntil(() => renewal.quote.price)
  expect(price.privileges?.map(({ amount }) => amount)).toEqual(['18.00', '126.00'])

  await renewal.handleConfirmPay()
  await arrival(resultPage)
  await back()
  // This second tap finds the order already sent, so it opens the result once more and charges
  // nothing.
  await renewal.handleConfirmPay()
  await arrival(resultPage)
  expect(paid).toEqual([336])
  expect(await card()).toMatchObject({ balance: 16, contract_info: { period: 2, end_date: '2030-05-06' } })
})

test('a period that was paid, though WeChat reported a failure, isn’t paid again unasked, though its result was seen', async () => {
  const paid = payingMember('unconfirmed')
  const send = vi.spyOn(courseCardApi, 'payinstallments')
  const ask = vi.spyOn(courseCardApi, 'getSearchDeatil')
  const renewal = await open()
  setPageFiles({ [resultPage]: () => import('./result.vue') })
  await renewal.pay()
  // Waits until the result page itself has been told status 10, so that the member goes back after
  // having seen the period paid.
  await vi.waitUntil(() => ask.mock.settledResults[0]?.value?.status === 10)
  await back()
  await tapInDoubt(renewal.pay)
  // One charge of 480 and one order sent, in spite of the second tap.
  expect([paid, send.mock.calls.length]).toEqual([[480], 1])
})

test('a period that cost nothing is not ordered again, though its result opened late', async () => {
  const send = vi.spyOn(courseCardApi, 'payinstallments').mockResolvedValue({ id: 9, actual_total: 0 })
  const renewal = await open()
  // With no page files the result page can't open, so pay rejects after the order has gone out.
  // What follows must reopen the result and not order again.
  setPageFiles({})
  await expect(renewal.pay()).rejects.toThrow()
  setPageFiles({ [resultPage]: async () => ({ default: { render: () => null } }) })
  await renewal.handleConfirmPay()
  await arrival(resultPage)
  await back()
  await renewal.pay()
  expect(send).toHaveBeenCalledOnce()
})

test('cards that the server only proposes are not charged', async () => {
  const paid = payingMember()
  // The proposal has no id of its own, only a card_id in its detail, so this also covers the
  // fallback in proposed.
  const pre_privileges = [{ amount: 18, detail: { set_name: '', card_id: 702 } }]
  vi.spyOn(courseCardApi, 'cardcalculate').mockResolvedValue({ actual_total: '480.00', pre_privileges })
  const renewal = await open()
  await renewal.handleConfirmPay()
  // The first tap only raises the reminder and pays nothing. Calling pay directly then charges the
  // full 480, since a proposed card isn't a chosen one.
  expect([renewal.proposed, renewal.isReminding, paid]).toEqual([[702], true, []])
  await renewal.pay()
  expect(paid).toEqual([480])
})

// On the 10th the end has passed, yet the contract status is still 1 and the reminder stays. On
// the 11th the status is -1, and that alone ends it.
test.each([
  [4, false, 1],
  [5, true, 1],
  [10, true, 1],
  [11, false, -1],
])(
  'a period that ends on 7 March, seen on the %ith: reminds %s, contract %i',
  async (day, reminds, status) => {
    vi.setSystemTime(new Date(2030, 2, day, 8, 40))
    const held = await card()
    expect([isRenewalDue(held), held.contract_status]).toEqual([reminds, status])
  },
)

// 7 stands for a status without a title and falls back to the text for a timeout.
test.each([
  [10, '支付成功'],
  [-10, '已取消'],
  [0, '支付中'],
  [7, '查询超时'],
])('status %i when the wait is over: %s', (status, title) => {
  expect(renewalTitle({ type: 100, status, hall_id: 1 })).toBe(title)
})
