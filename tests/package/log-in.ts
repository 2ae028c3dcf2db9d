/*
 * Opens the password login by a link, with the terms already agreed to, and submits it.
 */
import { expect, type Page } from '@playwright/test'
import { demoPassword } from '../../server/account/data/members'
import { fill, top } from '../journeys/journey'
import type { Phone } from './phone'

/** As the demo member who has everything bound. */
export async function logIn(page: Page, phone: Phone) {
  await phone.launch('lumora://pages/users/login/accountLogin?login_type=password&agreed=1')
  await fill(page, { 手机号: '13800000001', 密码: demoPassword })
  await top(page).getByRole('button', { name: '登录', exact: true }).click()
  // Waits until the login page is gone, so that a caller's next launch doesn't interrupt it.
  await expect(top(page)).not.toHaveAttribute('data-route', /login/)
}
