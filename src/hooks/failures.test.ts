/*
 * Logs a member in, lets the server answer 401 from then on, and checks that the next request
 * brings a toast and the login page.
 */
import { expect, test } from 'vitest'
import { memberApi } from '@/api/MemberApi'
import { pages } from '@/shell'
import { notices } from '@/shell/notices'
import { ums } from '@/ums'
import { demoPassword } from '../../server/data/members'
import { inPage } from '../../tests/in-page'
import { refusal, useLine } from '../../tests/line'
import { tellRefusal } from './failures'

test('who was logged out from another phone learns of it at the next tap, and can log in', async () => {
  const line = useLine()
  await inPage(() => {}, 'pages/mine/index')
  await ums.authService.login({ grant_type: 'password', username: '13800000001', password: demoPassword })
  // Set after the login, which would otherwise be refused as well.
  line.trouble = () => refusal(401)
  await memberApi.updateMemberInfo({ nickname: '晨光' }).catch(tellRefusal)
  expect(notices.toast?.text).toBe('登录已过期，请重新登录')
  await expect.poll(() => pages().at(-1)?.route).toBe('pages/users/login/index')
})
