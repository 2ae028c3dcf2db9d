/*
 * Checks the rules for a bank account's fields, and then the form around them: that it waits for
 * its record, sends one request for two submits, and recovers from a lost answer.
 */
import { expect, test, vi } from 'vitest'
import { inPage } from '../../../../../../tests/in-page'
import { loseAnswers } from '../../../../../../tests/lost-answers'
import { atWork } from '../../../../../../tests/workbench'
import { complaintAbout } from './account-form'
import { useAccountForm } from './use-account-form'

/**
 * Fits both kinds of account, since a field that the kind doesn't have isn't checked. The rows
 * below spoil one thing or another.
 */
const whole = {
  name: '周',
  card_no: '6'.repeat(16),
  bank: '某行',
  id_card: '11010119900307123x',
  mobile: '13800000003',
}

// In the second row name and mobile are both empty, and the name is reported because the mobile is
// checked last. The old identity number 110101901307123 fails by its month, 13; the new one fails
// by its century, 17.
test.each([
  [1, {}, undefined],
  [1, { name: '', mobile: '' }, '请输入账户名称'],
  [2, { card_no: '6'.repeat(19) }, undefined],
  [2, { card_no: '6'.repeat(17) }, '请输入正确的银行卡号'],
  [2, { card_no: '0'.repeat(16) }, '请输入正确的银行卡号'],
  [2, { bank: '' }, '请输入开户行'],
  [2, { id_card: 'x', mobile: 'x' }, undefined],
  [1, { id_card: '' }, '请输入身份证号'],
  [1, { id_card: '110101901307123' }, '请输入正确的身份证号'],
  [1, { id_card: '110101179003071234' }, '请输入正确的身份证号'],
  [1, { mobile: '12800000003' }, '请输入正确的手机号'],
])('a form of kind %i with %j: %s', (kind, some, complaint) => {
  expect(complaintAbout({ ...whole, ...some }, kind)).toBe(complaint)
})

test('an account is changed only once it has loaded, and goes back with its id', async () => {
  const line = await atWork()
  line.refuse('get-bank-account')
  const binding = await inPage(useAccountForm, 'pages/coachmanage/user/home/bindbank?type=1&card_id=1')
  await vi.waitUntil(() => binding.record.failed)
  binding.form = whole
  await binding.submit()
  expect(line.sent('save-bank-account')).toEqual([])

  line.trouble = () => {}
  await binding.record.retry()
  Object.assign(binding.form, whole)
  await Promise.all([binding.submit(), binding.submit()])
  // Two submits at once send one request. It carries the `id` that was loaded, and no bank, which
  // an account of kind 1 doesn't have.
  expect(line.sent('save-bank-account').map(({ body }) => [body.id, body.type, body.bank])).toEqual([
    [1, '1', undefined],
  ])
})

test('an account whose answer was lost is found under review, not refused for ever', async () => {
  const { studio } = await atWork()
  const binding = await inPage(useAccountForm, 'pages/coachmanage/user/home/bindbank?type=2')
  await vi.waitUntil(() => binding.record.answered)
  binding.form = whole
  const restore = loseAnswers(studio, /save-bank-account/)
  await expect(binding.submit()).rejects.toThrow()
  restore()
  // The second submit finds the account under review with the same fields and finishes, instead of
  // sending it again.
  await binding.submit()
})
