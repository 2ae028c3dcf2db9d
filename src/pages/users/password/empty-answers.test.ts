/*
 * Puts both password forms before a server that answers without data. Each test makes every
 * request come back as { data: null }, runs a change or a reset to its end, and expects the
 * unconfirmed notice with the login or the form left usable.
 */
import { expect, test, vi } from 'vitest'
import { notices } from '@/shell/notices'
import { useAppStore } from '@/store'
import { enterAs } from '@/ums/demo'
import { inPage } from '../../../../tests/in-page'
import { useLine } from '../../../../tests/line'
import { useNewPassword } from '../use-new-password'
import { usePasswordReset } from './use-password-reset'

const password = 'Calm@2030'
const nothing = () => Response.json({ data: null })
const unconfirmed = { text: '未能确认修改结果，请重试' }

test('an empty answer changes no password and ends no session', async () => {
  const line = useLine()
  await enterAs('plain')
  const { changePaw } = await inPage(useNewPassword)
  // Set only after enterAs, so that the login still gets ordinary answers.
  line.trouble = nothing
  await changePaw({ validate_type: 'sms_code', sms_code: '123456', sms_token: '', password })
  expect(notices.toast).toMatchObject(unconfirmed)
  expect(useAppStore().isLogin).toBe(true)
})

test('an empty answer resets no password, and the member may try again', async () => {
  useLine().trouble = nothing
  const reset = await inPage(usePasswordReset, 'pages/users/password/index?username=13800000001')
  reset.code.typed = '123456'
  reset.password.value = password
  reset.consent.given = true
  // Held and not awaited: submit stands still at its confirm dialog until the next line answers
  // it.
  const sending = reset.submit()
  ;(await vi.waitUntil(() => notices.dialogs[0])).answer(true)
  await sending
  expect(notices.toast).toMatchObject(unconfirmed)
  expect(reset.busy.value).toBe(false)
})
