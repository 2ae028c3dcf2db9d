/*
 * Tests the withdrawal form against the demo studio: which amounts are ready, what is sent and
 * what happens after a lost answer. Each test that uses the form gets it from open, which waits
 * until both the balance and the options have arrived, since nothing is ready before that. sentOn
 * then reads the bodies of the withdrawals that went out.
 */
import { expect, test, vi } from 'vitest'
import { listOf } from '@/api/answers'
import { partnerApi } from '@/api/PartnerApi'
import { pages } from '@/shell'
import { notices } from '@/shell/notices'
import { enterAs } from '@/ums/demo'
import { monthOf } from '@/utils/time'
import { inPage } from '../../../../tests/in-page'
import { useLine } from '../../../../tests/line'
import { loseAnswers } from '../../../../tests/lost-answers'
import { useStudio } from '../../../../tests/studio'
import { useIncomeWithdrawal } from './use-income-withdrawal'

/** The address names an account that isn't the partner's. */
async function open(as = 'mentor') {
  await enterAs(as)
  const form = await inPage(useIncomeWithdrawal, 'pages/partner/income/detail?account_id=1')
  await vi.waitUntil(() => form.balance && form.knowsOptions)
  return form
}

const sentOn = (line: ReturnType<typeof useLine>) =>
  line.calls.filter(({ path }) => path.endsWith('withdraw-order/create')).map(({ body }) => body)

test('only an amount above 0 and within the balance is ready', async () => {
  useStudio()
  const form = await open()
  // A sum of floating-point numbers can carry stray digits, so it is cut back to two decimals to
  // be exactly one cent above the balance.
  const aCentMore = (Number(form.balance) + 0.01).toFixed(2)
  // The whole balance is still allowed, as is the unfinished "12."; a thousands comma and an
  // exponent are not.
  const texts = ['', '0', '1,000', '1e2', aCentMore, String(form.balance), '12.']
  const ready = texts.filter((text) => {
    form.text = text
    return form.isReady
  })
  expect(ready).toEqual([form.balance, '12.'])
})

test('a corporate withdrawal needs its invoices, and leaves the loaded account once', async () => {
  const line = useLine()
  const form = await open()
  // The second option is the corporate one, sent as type 2. Its amount is ready, so the missing
  // invoices alone hold it back.
  form.index = 1
  form.takeAll()
  await form.submit()
  expect(notices.toast?.text).toBe('请上传发票')

  form.invoices = ['a.pdf', 'b.png'].map((path) => ({ path, url: '', name: path }))
  // Submitting twice at once must give one order. It names account 502 instead of the address's 1,
  // and of each invoice just the path.
  await Promise.all([form.submit(), form.submit()])
  expect(sentOn(line)).toEqual([
    { amount: form.balance, account_id: 502, type: 2, files: ['a.pdf', 'b.png'] },
  ])
  expect(pages().at(-1)).toMatchObject({ route: 'pages/partner/income/result', query: { days: '5' } })
})

// The coach's option has the status -2, so the form is never ready and submit ends before any
// request.
test('nothing goes to an account that has become void', async () => {
  const line = useLine()
  const form = await open('coach')
  form.text = '10'
  await form.submit()
  expect(form.chosen?.account?.status).toBe(-2)
  expect(sentOn(line)).toEqual([])
})

test('a withdrawal whose answer is lost is not sent again unasked, and the question leads to its log', async () => {
  const studio = useStudio()
  const form = await open()
  form.text = '88'
  // The order is booked but its answer never arrives, so the form can't know whether it succeeded.
  const restore = loseAnswers(studio, /withdraw-order\/create/)
  await form.submit()
  restore()

  // The second submit asks before it sends. Answering true opens the log of the same account.
  const again = form.submit()
  ;(await vi.waitUntil(() => notices.dialogs[0])).answer(true)
  await again
  expect(pages().at(-1)).toMatchObject({
    route: 'pages/partner/income/withdraw-log',
    query: { account_id: '502' },
  })
  // The log is the proof: the typed 88 stands there as "88.00", and just once.
  const log = listOf(await partnerApi.WithdrawLog({ month: monthOf(), account_id: 502 }))
  expect(log.filter(({ amount }) => amount === '88.00')).toHaveLength(1)
})
