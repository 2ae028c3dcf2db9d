/*
 * Follows usePhoneChange through its two steps, starting from a visitor, who has no phone to
 * prove, or from an address that names one. Codes are asked for and typed as on the page, and the
 * outcome is read from the store, the recorded calls or the page stack.
 */
import { expect, test, vi } from 'vitest'
import { pages, push, relaunch } from '@/shell'
import { useAppStore } from '@/store'
import { ums } from '@/ums'
import { demoCode } from '../../../../server/account/sms-codes'
import { inPage } from '../../../../tests/in-page'
import { useLine } from '../../../../tests/line'
import { usePhoneChange } from './use-phone-change'

// Neither 游客 nor a missing phone fits phonePattern, so both rows begin with the binding.
test.each(['?phone=游客', ''])('binds a phone in one step to an account that has none%s', async (query) => {
  const line = useLine()
  await ums.authService.login({ grant_type: 'visitor' })
  const change = await inPage(usePhoneChange, `pages/users/user_bind/index${query}`)
  expect(change.isProving).toBe(false)

  change.mobile.number = '13900001111'
  await change.code.ask()
  change.code.typed = demoCode
  // Not awaited: after the sync, bind still pauses and navigates, which this test leaves aside.
  void change.submit()
  await vi.waitFor(() => expect(useAppStore().userInfo.mobile).toBe('13900001111'))
  const binding = line.calls.find(({ path }) => path === 'ums/user/change-phone')
  expect(binding?.body).toEqual({
    mobile: '13900001111',
    area_code: '86',
    sms_code: demoCode,
    sms_token: expect.any(String),
  })
})

test('a visitor with the phone of a member goes on as that member, back at the settings', async () => {
  useLine()
  await ums.authService.login({ grant_type: 'visitor' })
  // Assigned inside the callback, so that it follows the page when push opens it again.
  let change!: ReturnType<typeof usePhoneChange>
  await inPage(() => (change = usePhoneChange()), 'pages/users/user_bind/index')
  // Puts the settings below the binding page, as a member would come to it.
  await relaunch('/pages/users/user_setting/index')
  await push('/pages/users/user_bind/index')
  change.mobile.number = '13800000002'
  await change.code.ask()
  change.code.typed = demoCode
  await change.submit()
  expect(useAppStore().userInfo.uid).toBe(2)
  expect(pages().at(-1)?.route).toBe('pages/users/user_setting/index')
})

test('stays at the proof when its answer is empty', async () => {
  useLine().trouble = () => Response.json({ data: null })
  const change = await inPage(usePhoneChange, 'pages/users/user_bind/index?phone=13800000001')
  // A valid phone in the address starts the proof. An empty answer makes prove return before it
  // clears the code or moves on.
  change.code.typed = demoCode
  await change.submit()
  expect(change.isProving).toBe(true)
})
