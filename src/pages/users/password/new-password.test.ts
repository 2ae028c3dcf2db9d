/*
 * Covers the two ways to a new password: changePaw for a member who is logged in, and the reset
 * for one who isn't. Requests run against the test line, whose trouble replaces the answers when a
 * test needs a refusal or an empty one. Reset tests fill the form, start submit, answer its dialog
 * and only then await it.
 */
import { expect, test, vi } from 'vitest'
import { storage } from '@/shell'
import { notices } from '@/shell/notices'
import { useAppStore } from '@/store'
import { ums } from '@/ums'
import { enterAs } from '@/ums/demo'
import { demoPassword } from '../../../../server/account/data/members'
import { inPage } from '../../../../tests/in-page'
import { refusal, useLine } from '../../../../tests/line'
import { useNewPassword } from '../use-new-password'
import { usePasswordReset } from './use-password-reset'

const password = 'Calm@2030'
const nothing = () => Response.json({ data: null })
const unconfirmed = { text: '未能确认修改结果，请重试' }

test('an empty answer changes no password and ends no session', async () => {
  const line = useLine()
  await enterAs('plain')
  const { changePaw } = await inPage(useNewPassword)
  line.trouble = nothing
  await changePaw({ validate_type: 'sms_code', sms_code: '123456', sms_token: '', password })
  expect(notices.toast).toMatchObject(unconfirmed)
  expect(useAppStore().isLogin).toBe(true)
})

test('a new password ends the session, and leaves the area code that the login needs', async () => {
  useLine()
  await enterAs('plain')
  // Written by hand so that the last check can show that ending the session clears the token but
  // not this key.
  storage.set('area_code', '1')
  const { changePaw } = await inPage(useNewPassword)
  // Not awaited, because the session ends before changePaw's pause of a second and its relaunch;
  // the state is looked at in between.
  void changePaw({
    validate_type: 'password',
    old_password: demoPassword,
    password,
    password_confirmation: password,
  })
  await vi.waitUntil(() => !useAppStore().isLogin)
  expect([ums.tokenService.exists(), storage.get('area_code')]).toEqual([false, '1'])
})

test.each([
  [401, '验证码错误，请重新输入'],
  [400, '验证码已过期'],
])('a code that is refused with %i reads as %s', async (status, words) => {
  // Both rows get the same error code and message; only the status differs. A 401 takes its words
  // from whyRefused, while a 400 shows the message that the server sent.
  useLine().trouble = () => refusal(status, 'SMS_CODE_ERROR', '验证码已过期')
  const reset = await inPage(usePasswordReset, 'pages/users/password/index?username=13800000001')
  reset.code.typed = '654321'
  reset.password.value = password
  reset.consent.given = true
  const sending = reset.submit()
  ;(await vi.waitUntil(() => notices.dialogs[0])).answer(true)
  await sending
  expect(notices.toast?.text).toBe(words)
})

test('an empty answer resets no password, and the member may try again', async () => {
  useLine().trouble = nothing
  const reset = await inPage(usePasswordReset, 'pages/users/password/index?username=13800000001')
  reset.code.typed = '123456'
  reset.password.value = password
  reset.consent.given = true
  const sending = reset.submit()
  ;(await vi.waitUntil(() => notices.dialogs[0])).answer(true)
  await sending
  expect(notices.toast).toMatchObject(unconfirmed)
  // The early return on an empty answer must release busy as well.
  expect(reset.busy.value).toBe(false)
})
