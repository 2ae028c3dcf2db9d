/*
 * Fills in the withdrawal form against a simulated server and reads back from that server how much
 * is being withdrawn. That sum, not the form, shows whether a withdrawal was made.
 */
import { expect, test, vi } from 'vitest'
import { coachApi } from '@/api/CoachApi'
import { pages, storage } from '@/shell'
import { notices } from '@/shell/notices'
import { enterAs } from '@/ums/demo'
import { inPage } from '../../../../../tests/in-page'
import { loseAnswers } from '../../../../../tests/lost-answers'
import { tapInDoubt } from '../../../../../tests/paying'
import { useStudio } from '../../../../../tests/studio'
import { useFeeWithdrawal } from './use-fee-withdrawal'

async function openForm() {
  const studio = useStudio()
  await enterAs('coach')
  storage.set('coach_org_id', 1)
  const form = await inPage(useFeeWithdrawal, 'pages/coachmanage/private/withdraw')
  // Set after opening, since the show puts the index back to 0, and the coach here has no account
  // for method 0.
  form.index = 1
  await vi.waitUntil(() => form.account && form.withdrawable)
  return { studio, form }
}

const withdrawing = async () => Number((await coachApi.coursefee(1)).withdrawal_applying_price)

// In each case the amount stays in the form as typed, and the 0 being withdrawn shows that no
// withdrawal came of it.
test.each([
  [0, '100', '请绑定银行卡账号'],
  [1, '', '请输入提现金额'],
  [1, '0', '请输入正确的提现金额'],
  [1, '1,000', '请输入正确的提现金额'],
  [1, '-5', '请输入正确的提现金额'],
  [1, '99999', '提现金额超过可提现余额'],
])('on tab %i the amount %j is answered with %s', async (index, amount, words) => {
  const { form } = await openForm()
  Object.assign(form, { index, amount })
  await form.submit().catch(() => undefined)
  await expect.poll(() => notices.toast?.text).toBe(words)
  expect([form.amount, await withdrawing()]).toEqual([amount, 0])
})

test('after a lost answer nothing more leaves the balance unasked, be it another sum to another account', async () => {
  const { studio, form } = await openForm()
  const mend = loseAnswers(studio, /account-withdraw/)
  form.amount = '100'
  await form.submit()
  mend()
  form.amount = '50'
  await tapInDoubt(form.submit)
  // The first tap after the lost answer adds nothing, so the sum stays 100. Sending again makes it
  // 100 + 50 = 150, and the 30 days are those of method 1.
  expect([await withdrawing(), pages().at(-1)?.route]).toEqual([100, 'pages/coachmanage/private/withdraw'])
  await tapInDoubt(form.submit, { sendsAgain: true })
  expect(await withdrawing()).toBe(150)
  expect(pages().at(-1)).toMatchObject({ route: 'pages/coachmanage/private/result', query: { days: '30' } })
})
